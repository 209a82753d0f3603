/*
 * Linear is the zero value, so a texture starts with it until Filter is set.
 */
namespace Kelmora.Engine.Graphics;

public enum TextureFilter { Linear, Point }
