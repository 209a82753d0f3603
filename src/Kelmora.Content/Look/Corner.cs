namespace Kelmora.Content.Look;

/// <summary>Where on its parent a thing is fixed: T is the top, BL the lower left.</summary>
public enum Corner { TL, T, TR, L, C, R, BL, B, BR }
