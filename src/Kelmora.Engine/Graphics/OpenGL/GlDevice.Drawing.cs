/*
 * Carries out the drawing commands: choosing a target, clearing, drawing a sub-mesh and copying an
 * image. Draw finds the mesh part and the shader program, sets the render state through Apply,
 * then the program and its properties, and last issues one of three kinds of draw call. The state
 * last set is remembered in _state and _isMirrored to skip repeated calls, so code that changes a
 * mask directly must set _state to null. Drawing code also sets _hasDrawn.
 */
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

internal unsafe partial class GlDevice
{
    private ShaderState? _state;
    /// <summary>
    /// False stands for clockwise front faces, true for counter-clockwise ones.
    /// </summary>
    private bool _isMirrored;
    private Shader? _warning;

    internal override void SetTarget(RenderTexture? target, RectInt view, RectInt clip)
    {
        if (target is null)
            BindFramebuffer(0);
        else
        {
            var twin = Require((Texture)target);
            twin.IsDrawn = true;
            BindFramebuffer(twin.DrawFramebuffer);
        }
        // A negative size would turn into a huge unsigned number, so it is raised to 0.
        Gl.Viewport(view.X, view.Y, (uint)Math.Max(view.Width, 0), (uint)Math.Max(view.Height, 0));
        Gl.Scissor(clip.X, clip.Y, (uint)Math.Max(clip.Width, 0), (uint)Math.Max(clip.Height, 0));
    }

    internal override void Clear(Color? color, bool depth)
    {
        var mask = default(ClearBufferMask);
        if (color is { } c)
        {
            // The masks left by the last draw would also hold back a clear, so they are opened
            // first.
            Gl.ColorMask(true, true, true, true);
            Gl.ClearColor(c.R, c.G, c.B, c.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        if (depth)
        {
            Gl.DepthMask(true);
            mask |= ClearBufferMask.DepthBufferBit;
        }
        // The masks may now differ from the remembered state; null equals no state, so the next
        // Apply sets everything.
        _state = null;
        _hasDrawn = true;
        Gl.Clear(mask);
    }

    internal override void Draw(in DrawCommand command)
    {
        var mesh = Require(command.Mesh);
        if (!mesh.TryGetPart(command.SubMesh, out var part))
            return;
        var material = command.Material;
        var shader = material.Shader;
        var program = Require(shader).Get(shader, material.Variant, command.Pass);
        var state = shader.StateOf(command.Pass);
        // A shader without a usable program is replaced by the warning shader together with its
        // state. If that has none either, nothing is drawn.
        if (program is null)
        {
            _warning ??= Shader.Get("Warning");
            program = Require(_warning).Get(_warning, 0, command.Pass);
            state = _warning.State;
            if (program is null)
                return;
        }
        // In the depth pass, culling and offset still come from the shader, while blending, colour
        // and depth settings are forced.
        if (command.Pass == DrawCommand.DepthPass)
            state = state with { Blend = BlendMode.None, WritesColor = false, WritesDepth = true, Depth = DepthTest.Nearer };
        Apply(state, command.IsMirrored);
        if (_program != program)
        {
            _program = program;
            Gl.UseProgram(program.Name);
        }
        // Comes after UseProgram, since plain uniforms are set on the current program.
        program.Apply(this, command.Properties, material.Properties, command.ReceivesShadows);

        _hasDrawn = true;
        // Must come before the draw calls and PointInstancesAt, which work on the bound array.
        BindVertexArray(mesh.Array);
        var kind = part.Kind switch
        {
            PrimitiveKind.Lines => PrimitiveType.Lines,
            PrimitiveKind.LineStrip => PrimitiveType.LineStrip,
            PrimitiveKind.Points => PrimitiveType.Points,
            _ => PrimitiveType.Triangles,
        };
        // An offset in bytes into the index buffer, not an address in memory: index 9 lies at byte
        // 36.
        var start = (void*)(part.IndexStart * sizeof(int));
        if (command.Arguments is { } arguments)
        {
            DrawIndirect(kind, arguments, command.ArgumentsOffset);
        }
        else if (_hasFirstInstance)
        {
            Gl.DrawElementsInstancedBaseVertexBaseInstance(kind, (uint)part.IndexCount, DrawElementsType.UnsignedInt, start,
                (uint)command.Count, part.BaseVertex, (uint)command.FirstInstance);
        }
        else
        {
            PointInstancesAt(command.FirstInstance);
            Gl.DrawElementsInstancedBaseVertex(kind, (uint)part.IndexCount, DrawElementsType.UnsignedInt, start, (uint)command.Count, part.BaseVertex);
        }
    }

    internal override void Copy(RenderTexture source, RenderTexture? target)
    {
        var from = Require((Texture)source);
        // A driver may give the window samples of its own. Several samples can't be copied into another number of them.
        from.Resolve(source);
        CopyFramebuffer(from.Framebuffer, target is null ? 0 : Require((Texture)target).Framebuffer, source.Width, source.Height);
    }

    private void DrawIndirect(PrimitiveType kind, GraphicsBuffer arguments, int offset)
    {
        // The shader places these instances itself. There may be more of them than matrices, so the matrices must not
        // be read.
        for (uint column = 0; column < 4; column++)
            Gl.DisableVertexAttribArray(GlMesh.FirstInstanceAttribute + column);
        // The index range and the number of instances come from this buffer, starting at the
        // offset in bytes.
        Gl.BindBuffer(BufferTargetARB.DrawIndirectBuffer, Require(arguments).Name);
        Gl.DrawElementsIndirect(kind, DrawElementsType.UnsignedInt, (void*)offset);
        // The switches are stored in the mesh's vertex array, so without this its next ordinary
        // draw would get no matrices.
        for (uint column = 0; column < 4; column++)
            Gl.EnableVertexAttribArray(GlMesh.FirstInstanceAttribute + column);
    }

    private void Apply(in ShaderState state, bool isMirrored)
    {
        // A mirrored matrix reverses the winding on screen, so the front side is swapped to keep
        // culling right. It is compared apart from the state, because it can change between two
        // draws with the same shader.
        if (_isMirrored != isMirrored)
        {
            _isMirrored = isMirrored;
            Gl.FrontFace(isMirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        }
        if (_state == state)
            return;
        _state = state;
        Gl.ColorMask(state.WritesColor, state.WritesColor, state.WritesColor, state.WritesColor);
        Gl.DepthMask(state.WritesDepth);
        // Stays on even for shaders that don't test, because OpenGL writes no depth while the test
        // is off. The function Always stands for no test.
        Gl.Enable(EnableCap.DepthTest);
        Gl.DepthFunc(state.Depth switch
        {
            DepthTest.Nearer => DepthFunction.Lequal,
            DepthTest.Equal => DepthFunction.Equal,
            DepthTest.Farther => DepthFunction.Greater,
            _ => DepthFunction.Always,
        });
        Switch(EnableCap.CullFace, state.Cull != CullMode.None);
        Gl.CullFace(state.Cull == CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
        Switch(EnableCap.PolygonOffsetFill, state.Offset != 0);
        Gl.PolygonOffset(state.Offset, state.Offset);
        Switch(EnableCap.Blend, state.Blend != BlendMode.None);
        // BlendMode.None needs no case: blending is off, and the factors don't matter.
        switch (state.Blend)
        {
            case BlendMode.Alpha:
                // Alpha has factors of its own, so that coverage adds up: 0.5 over 0.5 gives 0.5 +
                // 0.5 * 0.5 = 0.75. With the colour factors it would stay at 0.5.
                Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
                break;
            case BlendMode.Premultiplied: Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha); break;
            case BlendMode.Add: Gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.One); break;
            case BlendMode.Multiply: Gl.BlendFunc(BlendingFactor.DstColor, BlendingFactor.Zero); break;
        }
    }

    private void Switch(EnableCap cap, bool on)
    {
        if (on)
            Gl.Enable(cap);
        else
            Gl.Disable(cap);
    }
}
