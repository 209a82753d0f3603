namespace Kelmora.Engine.Graphics;

/// <summary>What a buffer is for: plain records, records appended by a compute shader, or the arguments of an indirect draw.</summary>
public enum BufferKind { Records, Append, Arguments }
