/*
 * Clamp is the zero value, so a texture repeats only once Wrap is set.
 */
namespace Kelmora.Engine.Graphics;

public enum TextureWrap { Clamp, Repeat }
