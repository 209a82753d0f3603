namespace Kelmora.Engine.Graphics;

/// <summary>
/// The use of a buffer: plain records, records that a compute shader appends, or the arguments of an indirect draw.
/// </summary>
public enum BufferKind { Records, Append, Arguments }
