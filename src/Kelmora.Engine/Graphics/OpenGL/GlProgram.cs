/*
 * Feeds one linked program with its inputs. The constructor asks OpenGL which uniforms and blocks
 * the program has, gives each texture a unit and each block a binding, and reads the defaults.
 * Apply then looks each input up by its id in the draw's set, the material's set and the globals,
 * in that order, and binds or sends what it finds. The array _sent mirrors the values held by the
 * program, which lets Send skip the ones that are equal. Uniform calls act on the program in use,
 * so this one must be in use when Apply is called.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// A compiled shader variant with the values, textures and buffers that it reads. Values that haven't changed since the
/// last draw are not sent again.
/// </summary>
internal sealed unsafe class GlProgram
{
    /// <summary>
    /// One uniform and its range in _sent and _defaults, which share a layout. Width counts the
    /// floats of one element and Length those of all elements, so an array of four vec3 has Width 3
    /// and Length 12.
    /// </summary>
    private struct Value
    {
        public PropertyId Id;
        public int Location;
        public UniformType Type;
        public int Width;
        public int Start;
        public int Length;
    }

    private readonly record struct Picture(PropertyId Id, UniformType Type, int Unit);

    /// <summary>
    /// CountOf names the append buffer whose counter the block can show. For a block whose name
    /// doesn't end in "Count" it equals Id.
    /// </summary>
    private readonly record struct Block(PropertyId Id, PropertyId CountOf, uint Binding, bool IsStorage);

    private static readonly PropertyId ReceivesShadows = "_ReceiveShadows";

    private static readonly float[] Yes = [1];
    private static readonly float[] No = [0];

    private readonly GL _gl;
    private readonly List<Value> _values = [];
    private readonly List<Picture> _pictures = [];
    private readonly List<Block> _blocks = [];
    /// <summary>
    /// What the program holds now, as floats even for whole numbers. It must change together with
    /// each uniform call, or Send would skip a value that is needed.
    /// </summary>
    private readonly float[] _sent;
    private readonly float[] _defaults;
    /// <summary>
    /// The sets and versions of the last Apply. When all five are equal, no value can have changed
    /// except the shadow switch, which is not part of a set.
    /// </summary>
    private (PropertySet? Draw, int DrawVersion, PropertySet Material, int MaterialVersion, int GlobalVersion) _applied;

    public GlProgram(GL gl, uint name, bool canStore)
    {
        _gl = gl;
        Name = name;
        // FindUniforms assigns texture units with Uniform1, which writes to the program in use.
        // This bypasses the device, so GlShader.Make makes the device forget its program
        // beforehand.
        gl.UseProgram(name);
        var floats = FindUniforms();
        FindBlocks(canStore);
        _sent = new float[floats];
        foreach (ref var value in CollectionsMarshal.AsSpan(_values))
            ReadDefault(value);
        // Taken before anything is sent, so it holds the values the shader itself declares. Send
        // falls back on them when a value is no longer set.
        _defaults = (float[])_sent.Clone();
    }

    public uint Name { get; }

    /// <summary>
    /// Sends the values that have changed. The draw's own values override the material's, and those override the global
    /// ones.
    /// </summary>
    public void Apply(GlDevice device, PropertySet? draw, PropertySet material, bool receivesShadows)
    {
        var globals = ShaderGlobals.Values;
        var now = (draw, draw?.Version ?? 0, material, material.Version, globals.Version);
        var isSame = _applied == now;
        _applied = now;

        // Textures and buffers are bound even when the sets are unchanged, because units and
        // bindings belong to the context and another program may have used them since. Uniform
        // values stay with their program and can be skipped.
        foreach (ref readonly var picture in CollectionsMarshal.AsSpan(_pictures))
            device.BindTexture(picture.Unit, picture.Type, Find(picture.Id, draw, material) as Texture);
        foreach (ref readonly var block in CollectionsMarshal.AsSpan(_blocks))
            Bind(device, block, draw, material);

        foreach (ref readonly var value in CollectionsMarshal.AsSpan(_values))
        {
            // Comes from an argument rather than a set, so isSame says nothing about it. Send
            // still drops it when it equals the last one.
            if (value.Id == ReceivesShadows)
                Send(value, receivesShadows ? Yes : No);
            else if (!isSame)
                Send(value, FindFloats(value, draw, material));
        }
    }

    /// <summary>Binds a buffer that holds a single number to a storage block.</summary>
    public void BindStorage(GlDevice device, PropertyId block, uint buffer)
    {
        foreach (ref readonly var candidate in CollectionsMarshal.AsSpan(_blocks))
            if (candidate.Id == block)
                device.BindStorage(candidate.Binding, buffer, sizeof(uint));
    }

    private static GraphicsResource? Find(PropertyId id, PropertySet? draw, PropertySet material)
    {
        // Having the id is what counts here: a draw that has it hides the material's resource even
        // if GetResource returns null.
        if (draw is not null && draw.Has(id))
            return draw.GetResource(id);
        return material.Has(id) ? material.GetResource(id) : ShaderGlobals.Values.GetResource(id);
    }

    private ReadOnlySpan<float> FindFloats(in Value value, PropertySet? draw, PropertySet material)
    {
        // For numbers an empty span means "not set", and the search goes on to the next set. The
        // shader's defaults come last, so a value removed from all sets returns to its default.
        var found = draw is null ? default : draw.GetFloats(value.Id);
        if (found.IsEmpty)
            found = material.GetFloats(value.Id);
        if (found.IsEmpty)
            found = ShaderGlobals.Values.GetFloats(value.Id);
        return found.IsEmpty ? _defaults.AsSpan(value.Start, value.Length) : found;
    }

    private void Send(in Value value, ReadOnlySpan<float> floats)
    {
        var sent = _sent.AsSpan(value.Start, value.Length);
        // A value may have been set with fewer or more numbers than the shader declares. Missing numbers get their
        // defaults.
        var length = Math.Min(floats.Length, value.Length);
        // With a vec4 that was set to three numbers, length is 3 and rest holds the default of the
        // fourth. If more numbers were set than declared, the surplus is cut off and rest is
        // empty.
        var rest = _defaults.AsSpan(value.Start + length, value.Length - length);
        if (floats[..length].SequenceEqual(sent[..length]) && rest.SequenceEqual(sent[length..]))
            return;
        floats[..length].CopyTo(sent);
        rest.CopyTo(sent[length..]);
        // Elements, not floats: a vec4 array with 8 floats is sent as 2.
        var count = (uint)(value.Length / value.Width);
        fixed (float* data = sent)
            switch (value.Type)
            {
                case UniformType.Float: _gl.Uniform1(value.Location, count, data); break;
                case UniformType.FloatVec2: _gl.Uniform2(value.Location, count, data); break;
                case UniformType.FloatVec3: _gl.Uniform3(value.Location, count, data); break;
                case UniformType.FloatVec4: _gl.Uniform4(value.Location, count, data); break;
                case UniformType.FloatMat4: _gl.UniformMatrix4(value.Location, count, false, data); break;
                case UniformType.UnsignedInt: _gl.Uniform1(value.Location, (uint)data[0]); break;
                default: _gl.Uniform1(value.Location, (int)data[0]); break;
            }
    }

    private static void Bind(GlDevice device, in Block block, PropertySet? draw, PropertySet material)
    {
        // Falls through four cases: a living buffer under the block's own id, zeros for a uniform
        // block without one, the counter of an append buffer for a storage block named after it,
        // and zeros for any other storage block. Something is bound each time, so the block
        // doesn't keep a buffer left there by another program.
        if (Find(block.Id, draw, material) is GraphicsBuffer buffer && buffer.IsAlive())
        {
            var twin = device.Require(buffer);
            if (block.IsStorage)
                device.BindStorage(block.Binding, twin.Name, twin.Size);
            else
                device.BindBlock(block.Binding, twin.Name);
        }
        else if (!block.IsStorage)
            device.BindBlock(block.Binding, device.EmptyBuffer);
        else if (Find(block.CountOf, draw, material) is GraphicsBuffer { Kind: BufferKind.Append } counted && counted.IsAlive())
            device.BindStorage(block.Binding, device.Require(counted).Count, sizeof(uint));
        else
            device.BindStorage(block.Binding, device.EmptyBuffer, GlDevice.EmptySize);
    }

    private int FindUniforms()
    {
        var floats = 0;
        var count = _gl.GetProgram(Name, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            var name = _gl.GetActiveUniform(Name, i, out var size, out var type);
            // Members of uniform blocks are listed as active uniforms too, but have no location.
            // Their data comes through a buffer instead.
            var location = _gl.GetUniformLocation(Name, name);
            if (location < 0)
                continue;
            // OpenGL reports an array as "name[0]", while property sets know it by the plain name.
            var bracket = name.IndexOf('[');
            PropertyId id = bracket < 0 ? name : name[..bracket];
            switch (type)
            {
                case UniformType.Sampler2D or UniformType.Sampler2DArray or UniformType.Sampler2DShadow:
                    // Units are handed out in the order found, starting at 0. The sampler keeps
                    // its unit for the life of the program, so Apply only has to bind textures.
                    _gl.Uniform1(location, _pictures.Count);
                    _pictures.Add(new(id, type, _pictures.Count));
                    break;
                default:
                    var width = type switch
                    {
                        UniformType.FloatVec2 => 2,
                        UniformType.FloatVec3 => 3,
                        UniformType.FloatVec4 => 4,
                        UniformType.FloatMat4 => 16,
                        UniformType.Float or UniformType.Int or UniformType.UnsignedInt or UniformType.Bool => 1,
                        _ => throw new NotSupportedException($"Shader value {name} is a {type}."),
                    };
                    // Values lie end to end: a float, a vec3 and a vec4 array of two start at 0, 1
                    // and 4, and the method returns 12 as the size for _sent.
                    _values.Add(new() { Id = id, Location = location, Type = type, Width = width, Start = floats, Length = width * size });
                    floats += width * size;
                    break;
            }
        }
        return floats;
    }

    private void ReadDefault(in Value value)
    {
        // Arrays have no default, and the defaults of whole numbers have to be read as whole numbers.
        if (value.Length != value.Width)
            return;
        if (value.Type is UniformType.Int or UniformType.UnsignedInt or UniformType.Bool)
        {
            int whole;
            // Read into an int first, then converted, because _sent holds floats. Send casts it
            // back.
            _gl.GetUniform(Name, value.Location, &whole);
            _sent[value.Start] = whole;
            return;
        }
        fixed (float* data = &_sent[value.Start])
            _gl.GetUniform(Name, value.Location, data);
    }

    private void FindBlocks(bool canStore)
    {
        // Binding 0 of the uniform blocks belongs to the view.
        uint next = 1;
        var count = _gl.GetProgram(Name, ProgramPropertyARB.ActiveUniformBlocks);
        for (uint i = 0; i < count; i++)
        {
            _gl.GetActiveUniformBlockName(Name, i, 128, out _, out string name);
            if (name == "View")
            {
                _gl.UniformBlockBinding(Name, i, GlDevice.ViewBinding);
                continue;
            }
            // Uniform and storage blocks have separate binding numbers, so both lists can use 1
            // without a clash. The view's block takes no number from this count and isn't added to
            // _blocks, as SetView binds its buffer.
            _gl.UniformBlockBinding(Name, i, next);
            _blocks.Add(new(name, name, next++, false));
        }
        if (!canStore)
            return;
        _gl.GetProgramInterface(Name, ProgramInterface.ShaderStorageBlock, ProgramInterfacePName.ActiveResources, out var stored);
        for (uint i = 0; i < stored; i++)
        {
            _gl.GetProgramResourceName(Name, ProgramInterface.ShaderStorageBlock, i, 128, out _, out string name);
            _gl.ShaderStorageBlockBinding(Name, i, i);
            // A block "ItemsCount" gets CountOf "Items", so Bind can show it the counter of the
            // append buffer set as "Items".
            _blocks.Add(new(name, name.EndsWith("Count", StringComparison.Ordinal) ? name[..^"Count".Length] : name, i, true));
        }
    }
}
