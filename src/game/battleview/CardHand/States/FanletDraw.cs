namespace Tools.UI.Card;

/// <summary>Grows while its hand moves it to its place.</summary>
public sealed class FanletDraw(IFanlet handler) : UiBaseCardState(handler)
{
    public override void OnEnterState()
    {
        DisableCollision();
        Handler.Transform.LocalScale = DefaultSize * Parameters.StartSizeWhenDraw;
        foreach (var part in Handler.Renderers)
        {
            // The letters will soon be that much larger.
            if (part is TextRenderer text)
                text.Grows = 1 / Parameters.StartSizeWhenDraw;
        }
        Handler.ScaleTo(DefaultSize, Parameters.ScaleSpeed);
        Handler.Movement.OnFinishMotion += GoToIdle;
    }

    public override void OnExitState() => Handler.Movement.OnFinishMotion -= GoToIdle;

    private void GoToIdle() => Handler.Enable();
}
