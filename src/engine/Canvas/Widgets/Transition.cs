namespace Engine;

/// <summary>How a control shows that it is pointed at, pressed or off.</summary>
public enum Transition
{
    /// <summary>The widget's picture is coloured.</summary>
    Tint,
    /// <summary>The widget's picture is replaced.</summary>
    Picture,
    None,
}
