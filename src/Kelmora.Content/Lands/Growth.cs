namespace Kelmora.Content.Lands;

/// <summary>The kinds of trees in a wood.</summary>
public enum Growth { Pines, Leaves, Birches, Mixed, Dead }
