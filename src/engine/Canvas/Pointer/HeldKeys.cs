namespace Engine;

/// <summary>The keys that change what others mean, as they were held when another one went down.</summary>
[Flags]
public enum HeldKeys { None = 0, Shift = 1, Control = 2, Alt = 4 }
