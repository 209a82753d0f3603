using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

internal enum GlKind { Buffer, VertexArray, Texture, Framebuffer, Renderbuffer, Program }

/// <summary>
/// OpenGL objects of one context that are no longer used. Any thread can add them; the drawing thread deletes them.
/// </summary>
internal sealed class GlNames
{
    private readonly ConcurrentQueue<(GlKind Kind, uint Name)> _unused = new();

    public void Release(GlKind kind, uint name)
    {
        if (name != 0)
            _unused.Enqueue((kind, name));
    }

    /// <summary>
    /// Deletes the unused objects. Returns true when there were any: OpenGL may give their numbers to new objects, so
    /// remembered bindings are no longer valid.
    /// </summary>
    public bool Delete(GL gl)
    {
        if (_unused.IsEmpty)
            return false;
        while (_unused.TryDequeue(out var item))
            switch (item.Kind)
            {
                case GlKind.Buffer: gl.DeleteBuffer(item.Name); break;
                case GlKind.VertexArray: gl.DeleteVertexArray(item.Name); break;
                case GlKind.Texture: gl.DeleteTexture(item.Name); break;
                case GlKind.Framebuffer: gl.DeleteFramebuffer(item.Name); break;
                case GlKind.Renderbuffer: gl.DeleteRenderbuffer(item.Name); break;
                case GlKind.Program: gl.DeleteProgram(item.Name); break;
            }
        return true;
    }
}
