namespace Engine;

/// <summary>A clip at one of its moments, and how much it counts in a pose.</summary>
public readonly record struct ClipShare(AnimationClip Clip, float Time, float Weight);
