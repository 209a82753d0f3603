namespace Kelmora.Engine.Graphics;

/// <summary>
/// When a pass runs: once at the start of the frame, at a point of each camera's picture, or once over the finished
/// screen.
/// </summary>
public enum RenderStage { FrameStart, BeforeOpaque, BeforeSky, BeforeTransparent, Effects, Interface }
