namespace Engine;

/// <summary>What a director does at the end of its timeline.</summary>
public enum WrapMode
{
    /// <summary>Pauses in the last picture.</summary>
    Hold = 0,
    Loop = 1,
    /// <summary>Stops.</summary>
    None = 2,
}
