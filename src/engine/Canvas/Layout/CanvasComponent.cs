namespace Engine;

/// <summary>A component whose settings decide how much room it and its neighbours get.</summary>
public abstract class CanvasComponent : Component
{
    /// <summary>Derived classes call this one too.</summary>
    protected internal override void OnEnabled() => Unsettle();

    /// <inheritdoc cref="OnEnabled"/>
    protected internal override void OnDisabled() => Unsettle();

    /// <summary>What this asks for along one axis; null when it doesn't mind.</summary>
    internal virtual Wish? Measure(Axis axis) => null;

    /// <summary>Sets a field and, when that changes it, has the surroundings arranged anew.</summary>
    private protected void Arrange<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Unsettle();
    }

    private protected void Unsettle() => (Owner.Transform as RectTransform)?.Unsettle();
}
