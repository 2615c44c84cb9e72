namespace Tools.UI.Card;

/// <summary>Out of the fan for a while. The card returns to where it was.</summary>
public abstract class LiftedCardState(IFanlet handler) : UiBaseCardState(handler)
{
    private Vector3 startEuler;

    protected Vector3 StartPosition { get; private set; }

    public override void OnEnterState()
    {
        CachePreviousValues();
        Handler.Movement.StopMotion();
        MakeRenderFirst();
        RemoveAllTransparency();
    }

    public override void OnExitState()
    {
        MakeRenderNormal();
        ResetValues();
        DisableCollision();
    }

    protected void ResetValues()
    {
        Handler.RotateTo(startEuler, Parameters.RotationSpeed);
        Handler.MoveTo(StartPosition, Parameters.HoverSpeed);
        Handler.ScaleTo(DefaultSize, Parameters.ScaleSpeed);
    }

    /// <summary>Stands upright and larger over the others, at a height of its own whatever its place in the fan.</summary>
    protected void Lift(float level)
    {
        var edge = Handler.MainCamera is { } camera
            ? Handler.Transform.CloserEdge(camera, Handler.Owner.World.Screen.Width, Handler.Owner.World.Screen.Height) : 1;
        var height = Handler.MyRenderer.Bounds.Size.y / 2 + Parameters.HoverHeight;
        Handler.MoveTo(StartPosition with { y = level + 0.1f * edge * height }, Parameters.HoverSpeed);
        Handler.ScaleTo(DefaultSize * Parameters.HoverScale, Parameters.ScaleSpeed);
        if (!Parameters.HoverRotation)
            Handler.RotateTo(default, Parameters.RotationSpeed);
    }

    /// <summary>One that is chosen on its way returns to where it was going.</summary>
    private void CachePreviousValues()
    {
        StartPosition = Handler.Movement.IsOperating ? Handler.Movement.Target : Handler.Transform.Position;
        startEuler = Handler.Rotation.IsOperating ? Handler.Rotation.Target : Handler.Transform.Euler;
    }
}
