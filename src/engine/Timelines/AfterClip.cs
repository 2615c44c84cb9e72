namespace Engine;

/// <summary>Whether an object that a clip has shown stays active after the play.</summary>
public enum AfterClip
{
    Active = 0,
    Inactive = 1,
    /// <summary>As it was before.</summary>
    Revert = 2,
}
