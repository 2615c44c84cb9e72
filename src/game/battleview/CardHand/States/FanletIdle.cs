namespace Tools.UI.Card;

/// <summary>Lies in the hand. One that is still on its way can be pressed as soon as the eye takes it for arrived.</summary>
public sealed class FanletIdle(IFanlet handler) : UiBaseCardState(handler)
{
    private const float Near = 0.25f;

    private bool isThere;

    public override void OnEnterState()
    {
        MakeRenderNormal();
        RemoveAllTransparency();
        Handler.ScaleTo(DefaultSize, Parameters.ScaleSpeed);
        DisableCollision();
        isThere = false;
        OnUpdate();
    }

    public override void OnUpdate()
    {
        if (isThere || Handler.Movement.IsOperating && Vector2.Distance(Handler.Transform.Position, Handler.Movement.Target) >= Near)
            return;
        EnableCollision();
        isThere = true;
    }
}
