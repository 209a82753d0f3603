namespace Kelmora.Content.Lands;

/// <summary>What a wood is made of.</summary>
public enum Growth { Pines, Leaves, Birches, Mixed, Dead }
