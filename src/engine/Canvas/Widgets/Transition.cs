namespace Engine;

/// <summary>How a control shows that it is pointed at, pressed or off.</summary>
public enum Transition
{
    /// <summary>Its picture is coloured.</summary>
    Tint,
    /// <summary>Its picture is replaced.</summary>
    Picture,
    None,
}
