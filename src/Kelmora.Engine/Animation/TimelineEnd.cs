namespace Kelmora.Engine.Animation;

/// <summary>What a timeline does at its end: stop, hold the last picture, or begin again.</summary>
public enum TimelineEnd { None, Hold, Loop }
