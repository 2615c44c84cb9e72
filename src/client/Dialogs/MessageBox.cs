using Corvane.ResourceManager.Impl;

namespace QinglanValley;

/// <summary>A question, or a message to confirm. There is only one: a new text takes the place of the old one.</summary>
public sealed class MessageBox : UIWindow
{
    /// <summary>
    /// In seconds: whoever clicks on without such a pause, wherever that is, still means what lay there before. Only windows of mods make
    /// a player do so.
    /// </summary>
    private const float Pause = 1;

    public Button m_ConfirmButton = null!;
    public Button m_CancelButton = null!;
    public Label m_Content = null!;

    private Request? open;
    private double hearsFrom;

    /// <summary>What can only be confirmed is confirmed.</summary>
    public override Button WayBack => m_CancelButton.IsActive ? m_CancelButton : m_ConfirmButton;

    /// <summary>Shows a message that can only be confirmed.</summary>
    public void ShowConfirm(string text, Action? confirm) => Show(text, new(confirm, null, null), canCancel: false);

    /// <param name="text">The question.</param>
    /// <param name="confirm">The player agrees.</param>
    /// <param name="cancel">The player refuses.</param>
    /// <param name="unanswered">Another message took its place, or all windows were closed.</param>
    public void ShowMessage(string text, Action? confirm, Action? cancel, Action? unanswered = null) =>
        Show(text, new(confirm, cancel, unanswered), canCancel: true);

    /// <summary>True when it is confirmed; false when it is cancelled, closed or replaced by another text.</summary>
    public Task<bool> FrameTaskShowMessage(string text, bool canCancel = true)
    {
        var answer = new TaskCompletionSource<bool>();
        Show(text, new(() => answer.SetResult(true), () => answer.SetResult(false), () => answer.SetResult(false)), canCancel);
        return answer.Task;
    }

    /// <summary>Null when he was asked something else instead, or clicked before he can have read it.</summary>
    public Task<bool?> Ask(string text)
    {
        var answer = new TaskCompletionSource<bool?>();
        ShowMessage(text, () => answer.SetResult(true), () => answer.SetResult(Time.UnscaledNow < hearsFrom ? null : false), () => answer.SetResult(null));
        return answer.Task;
    }

    protected override void OnSpawn()
    {
        // A window of a mod may have something that lies over all others.
        Get<Canvas>()!.IsForemost = true;
        m_ConfirmButton.Clicked = () => Answer(open?.Confirm);
        m_CancelButton.Clicked = () => Answer(open?.Cancel);
    }

    protected override void OnDespawn() => Take()?.Unanswered?.Invoke();

    protected override void OnUpdate()
    {
        if (m_ConfirmButton.Interactable)
            return;
        if (World.Input.WasPressed(0))
            hearsFrom = Time.UnscaledNow + Pause;
        m_ConfirmButton.Interactable = Time.UnscaledNow >= hearsFrom;
    }

    private void Show(string text, Request request, bool canCancel)
    {
        var before = Take();
        open = request;
        hearsFrom = Time.UnscaledNow + Pause;
        m_ConfirmButton.Interactable = !canCancel || !ModFacadeInner.HasMods;
        m_Content.Text = text;
        m_Content.Transform.BeginAtTop();
        // The default clip shows one button, the other one two.
        Get<ClipPlayer>()?.Play(canCancel ? nameof(MessageBox) : "");
        before?.Unanswered?.Invoke();
    }

    private void Answer(Action? action)
    {
        Take();
        try
        {
            action?.Invoke();
        }
        finally
        {
            // The action may have asked the next question.
            if (open is null)
                Close();
        }
    }

    private Request? Take()
    {
        var taken = open;
        open = null;
        return taken;
    }

    private sealed record Request(Action? Confirm, Action? Cancel, Action? Unanswered);
}
