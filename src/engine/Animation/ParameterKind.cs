namespace Engine;

public enum ParameterKind
{
    Float,
    Bool,
    /// <summary>True until a transition has used it.</summary>
    Trigger,
}
