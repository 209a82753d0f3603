namespace Kelmora.Content.Models;

/// <summary>The joints of a figure. Parts that hang on one turn about it.</summary>
public enum Bone { Hips, Chest, Head, LeftArm, LeftElbow, RightArm, RightElbow, LeftLeg, LeftKnee, RightLeg, RightKnee, Tail }
