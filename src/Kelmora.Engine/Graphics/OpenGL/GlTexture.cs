/*
 * Holds a texture's pixels, sampling settings and, for render textures, framebuffers. A plain
 * texture gets only a name in the constructor and its memory in the first Refresh, whereas a
 * render texture is allocated at once because its framebuffer needs something to attach. Refresh
 * then uploads either the changed rows or all levels, and RefreshSampling follows its own version
 * number. With several samples per pixel, drawing goes to a second framebuffer, and Resolve copies
 * the result into the texture before it is read.
 */
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>A texture on the graphics card; a render texture also has the framebuffers to draw into it.</summary>
internal sealed unsafe class GlTexture : GlTwin
{
    private readonly TextureTarget _target;
    private readonly uint _smoothing;
    private int _samplingVersion = -1;
    /// <summary>
    /// True once level 0 has memory. Store may then overwrite in place, and Refresh must end the
    /// pass first, since earlier draws may still read the texture.
    /// </summary>
    private bool _isStored;

    public GlTexture(GlDevice device, Texture texture) : base(device)
    {
        _target = texture is TextureArray ? TextureTarget.Texture2DArray : TextureTarget.Texture2D;
        Name = Own(GlKind.Texture, Gl.GenTexture());
        if (texture is not RenderTexture target)
            return;

        var depthOnly = target.Format == TextureFormat.Depth;
        Device.BindForEdit(_target, Name);
        // No pixels are given, so this only reserves memory of the right size and format.
        Store(texture, 0, null);
        _isStored = true;
        Framebuffer = Own(GlKind.Framebuffer, Gl.GenFramebuffer());
        Device.BindFramebuffer(Framebuffer);
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer,
            depthOnly ? FramebufferAttachment.DepthAttachment : FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Name, 0);
        if (depthOnly)
        {
            // Without a colour attachment there is nothing to write or read, and both settings
            // belong to the framebuffer just bound.
            Gl.DrawBuffer(DrawBufferMode.None);
            Gl.ReadBuffer(ReadBufferMode.None);
        }
        else if (target.Samples > 1)
        {
            _smoothing = Own(GlKind.Framebuffer, Gl.GenFramebuffer());
            // Stays bound for the lines below, so depth is attached to this framebuffer and not to
            // the one with the texture. The final check also looks at the one bound last.
            Device.BindFramebuffer(_smoothing);
            Attach(target, FramebufferAttachment.ColorAttachment0, Format(target.Format).Internal);
        }
        // A depth texture is its own depth attachment. Otherwise depth gets a renderbuffer, which
        // can be drawn against but not sampled by shaders.
        if (target.HasDepth && !depthOnly)
            Attach(target, FramebufferAttachment.DepthStencilAttachment, InternalFormat.Depth24Stencil8);
        if (Gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            Log.Error($"The graphics card cannot draw into \"{texture.Name}\" ({texture.Format}, {target.Samples} samples).");
    }

    public uint Name { get; }

    public uint Framebuffer { get; }

    /// <summary>
    /// The framebuffer to draw into. For a texture with several samples per pixel, this is a separate one.
    /// </summary>
    public uint DrawFramebuffer => _smoothing != 0 ? _smoothing : Framebuffer;

    /// <summary>True when the texture was drawn into since its samples were last joined.</summary>
    public bool IsDrawn { get; set; }

    public TextureTarget Target => _target;

    public static (InternalFormat Internal, PixelFormat Format, PixelType Type) Format(TextureFormat format) => format switch
    {
        TextureFormat.Rgba8 => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
        TextureFormat.Rg8 => (InternalFormat.RG8, PixelFormat.RG, PixelType.UnsignedByte),
        TextureFormat.R8 => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
        TextureFormat.Rgb565 => (InternalFormat.Rgb8, PixelFormat.Rgb, PixelType.UnsignedShort565),
        TextureFormat.Rgba16 => (InternalFormat.Rgba16, PixelFormat.Rgba, PixelType.UnsignedShort),
        TextureFormat.RgbaHalf => (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
        TextureFormat.RgbaFloat => (InternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float),
        TextureFormat.RFloat => (InternalFormat.R32f, PixelFormat.Red, PixelType.Float),
        _ => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
    };

    public void Refresh(Texture texture)
    {
        if (_isStored)
            Device.EndPass();
        Device.BindForEdit(_target, Name);
        // Rows are enough only if the copy already includes the last change of the whole texture.
        // If Version is older than WholeVersion, other rows are out of date too and every level is
        // uploaded.
        if (_isStored && Version >= texture.WholeVersion && !texture.ChangedRows.IsEmpty)
        {
            StoreRows(texture);
        }
        else if (texture is not RenderTexture)
        {
            // Rows are packed without gaps, but OpenGL expects each to start at a multiple of 4
            // bytes by default. An R8 picture 5 pixels wide would then be read as 8 bytes per row
            // and come out slanted.
            Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
            for (var level = 0; level < texture.LevelCount; level++)
            {
                var pixels = texture.Stored(level);
                // A missing level 0 still goes to Store, which reserves its memory. Missing
                // smaller levels are left to StoreHalvings.
                if (pixels is null && level > 0)
                    continue;
                fixed (byte* data = pixels)
                    Store(texture, level, data);
            }
            if (texture.LevelCount > 1 && texture.Stored(1) is null)
                StoreHalvings(texture);
        }
        // Only after the upload, as StoreRows reads the list. Rows changed from here on count
        // towards the next Refresh.
        texture.ForgetChangedRows();
        Version = texture.Version;
        _isStored = true;
        RefreshSampling(texture);
    }

    public void RefreshSampling(Texture texture)
    {
        if (_samplingVersion == texture.SamplingVersion)
            return;
        _samplingVersion = texture.SamplingVersion;
        Device.BindForEdit(_target, Name);
        var point = texture.Filter == TextureFilter.Point;
        var wrap = (int)(texture.Wrap == TextureWrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        // Only the filter for shrinking uses the smaller levels. Naming them for a texture with a
        // single level serves no purpose, so that case gets the plain filters.
        var small = (texture.LevelCount > 1, point) switch
        {
            (true, true) => TextureMinFilter.NearestMipmapNearest,
            (true, false) => TextureMinFilter.LinearMipmapLinear,
            (false, true) => TextureMinFilter.Nearest,
            _ => TextureMinFilter.Linear,
        };
        Gl.TexParameter(_target, TextureParameterName.TextureMinFilter, (int)small);
        Gl.TexParameter(_target, TextureParameterName.TextureMagFilter, (int)(point ? TextureMagFilter.Nearest : TextureMagFilter.Linear));
        Gl.TexParameter(_target, TextureParameterName.TextureWrapS, wrap);
        Gl.TexParameter(_target, TextureParameterName.TextureWrapT, wrap);
        // OpenGL otherwise expects levels all the way down to one pixel and treats a texture with
        // fewer as incomplete when its filter uses them.
        Gl.TexParameter(_target, TextureParameterName.TextureMaxLevel, texture.LevelCount - 1);
    }

    /// <summary>Joins the samples of each pixel, so that shaders can read what was drawn.</summary>
    public void Resolve(Texture texture)
    {
        // Without a second framebuffer, drawing went straight into the texture and there is
        // nothing to join. Clearing IsDrawn spares the copy until the next draw.
        if (!IsDrawn || _smoothing == 0)
            return;
        IsDrawn = false;
        Device.CopyFramebuffer(_smoothing, Framebuffer, texture.Width, texture.Height);
    }

    private void Store(Texture texture, int level, void* pixels)
    {
        var (stored, format, type) = Format(texture.Format);
        var (width, height) = ((uint)texture.LevelWidth(level), (uint)texture.LevelHeight(level));
        if (_target == TextureTarget.Texture2DArray)
        {
            // Overwriting in place requires that the level already has memory of this size and
            // format. The first upload, or one without pixels, reserves it anew instead.
            if (_isStored && pixels is not null)
                Gl.TexSubImage3D(_target, level, 0, 0, 0, width, height, (uint)texture.Slices, format, type, pixels);
            else
                Gl.TexImage3D(_target, level, stored, width, height, (uint)texture.Slices, 0, format, type, pixels);
        }
        else if (_isStored && pixels is not null)
            Gl.TexSubImage2D(_target, level, 0, 0, width, height, format, type, pixels);
        else
            Gl.TexImage2D(_target, level, stored, width, height, 0, format, type, pixels);
    }

    /// <summary>Stores all levels below the first, which follow from it.</summary>
    private void StoreHalvings(Texture texture)
    {
        // A driver in software draws each level in a pass of its own, whose fence could not be held.
        if (!Device.IsSoftware || Format(texture.Format).Type != PixelType.UnsignedByte)
        {
            Gl.GenerateMipmap(_target);
            return;
        }
        var pixels = texture.Stored(0)!;
        for (var level = 1; level < texture.LevelCount; level++)
        {
            // Each level is made from the one before it, so the sizes passed are those of the
            // level above. In the formats that get here a channel is one byte, which lets bytes
            // per pixel serve as the number of channels.
            pixels = Halve(pixels, texture.LevelWidth(level - 1), texture.LevelHeight(level - 1), texture.Slices, texture.Format.BytesPerPixel());
            fixed (byte* data = pixels)
                Store(texture, level, data);
        }
    }

    /// <summary>Makes one pixel of every four, in each slice.</summary>
    private static byte[] Halve(byte[] pixels, int width, int height, int slices, int channels)
    {
        // Rounds down but never to 0: 5 by 1 becomes 2 by 1.
        var (columns, rows) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        var half = new byte[columns * rows * slices * channels];
        // A picture of a single column or row has no neighbours on that side.
        var right = width > 1 ? channels : 0;
        // Distance in bytes to the same channel one row on. With 0 for a single row, the same
        // pixels are counted twice and the average stays right without reading past the end.
        var above = height > 1 ? width * channels : 0;
        var at = 0;
        for (var slice = 0; slice < slices; slice++)
            for (var row = 0; row < rows; row++)
                for (var column = 0; column < columns; column++)
                {
                    // In an Rgba8 picture 4 pixels wide, column 1 of row 0 starts at byte 8 and
                    // averages bytes 8, 12, 24 and 28. The added 2 rounds to the nearest: 1, 2, 2
                    // and 2 give 9 / 4 = 2, where 7 / 4 would give 1.
                    var from = ((slice * height + row * 2) * width + column * 2) * channels;
                    for (var i = from; i < from + channels; i++)
                        half[at++] = (byte)((pixels[i] + pixels[i + right] + pixels[i + above] + pixels[i + right + above] + 2) / 4);
                }
        return half;
    }

    private void StoreRows(Texture texture)
    {
        var (_, format, type) = Format(texture.Format);
        var pixels = texture.Stored(0);
        // Bytes per row: 256 by 128 pixels in Rgba8 take 131072 bytes, so a row has 1024 and a
        // range that starts at row 10 begins at byte 10240.
        var row = pixels!.Length / texture.Height;
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        fixed (byte* data = pixels)
            foreach (var (first, count) in texture.ChangedRows)
                Gl.TexSubImage2D(_target, 0, 0, first, (uint)texture.Width, (uint)count, format, type, data + first * row);
    }

    /// <summary>
    /// Attaches to the framebuffer bound at the moment, so the caller must bind the right one
    /// first. Colour and depth take their sample count from the same target, as a framebuffer whose
    /// attachments differ in it is incomplete.
    /// </summary>
    private void Attach(RenderTexture target, FramebufferAttachment place, InternalFormat format)
    {
        var buffer = Own(GlKind.Renderbuffer, Gl.GenRenderbuffer());
        Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        if (target.Samples > 1)
            Gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)target.Samples, format, (uint)target.Width, (uint)target.Height);
        else
            Gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, format, (uint)target.Width, (uint)target.Height);
        Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
    }
}
