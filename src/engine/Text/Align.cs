namespace Engine;

/// <summary>Where something smaller lies in something larger: left or top, in the middle, right or bottom.</summary>
public enum Align { Start, Middle, End }
