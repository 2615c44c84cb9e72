namespace Engine;

/// <summary>Something that the game sets, and its first value: for bools and triggers 1 is true.</summary>
public record struct ControllerParameter(string Name, ParameterKind Kind = ParameterKind.Float, float Value = 0);
