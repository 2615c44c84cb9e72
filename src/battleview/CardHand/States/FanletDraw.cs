namespace Tools.UI.Card;

/// <summary>Grows while its hand moves it to its place.</summary>
public sealed class FanletDraw(IFanlet handler) : UiBaseCardState(handler)
{
    public override void OnEnterState()
    {
        DisableCollision();
        Handler.Transform.LocalScale = DefaultSize * Parameters.StartSizeWhenDraw;
        Handler.ScaleTo(DefaultSize, Parameters.ScaleSpeed);
        Handler.Movement.OnFinishMotion += GoToIdle;
    }

    public override void OnExitState() => Handler.Movement.OnFinishMotion -= GoToIdle;

    private void GoToIdle() => Handler.Enable();
}
