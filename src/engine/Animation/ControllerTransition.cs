namespace Engine;

/// <summary>A way from one state to another.</summary>
public sealed class ControllerTransition
{
    /// <summary>The name of the state that follows.</summary>
    public string To { get; set; } = "";

    /// <summary>All that has to hold: "Forward > 0.1, !IsStun, Jump". Empty always holds.</summary>
    public string When { get; set; } = "";

    /// <summary>Only after the clip came to its end.</summary>
    public bool AtEnd { get; set; }

    /// <summary>Seconds.</summary>
    public float Fade { get; set; } = 0.1f;
}
