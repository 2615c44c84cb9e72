namespace Engine;

public sealed class ControllerParameter
{
    public string Name { get; set; } = "";
    public ParameterKind Kind { get; set; }

    /// <summary>What it is at first; for the others than floats 1 is true.</summary>
    public float Value { get; set; }
}
