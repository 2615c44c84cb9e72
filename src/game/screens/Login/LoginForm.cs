namespace QinglanValley;

/// <summary>A form over the title. What stands on the title itself is hidden while one is open.</summary>
public abstract class LoginForm : Component
{
    /// <summary>Called when the form has opened or closed.</summary>
    public Action? Changed { get; set; }

    public bool IsOpen => Owner.Active;

    public void Close() => Show(false);

    protected void Show(bool isOpen)
    {
        Owner.Active = isOpen;
        Changed?.Invoke();
    }

    /// <summary>The Enter key leads from one field to the next.</summary>
    protected static void LeadsTo(TextField field, TextField next) => field.Submitted = _ => next.TakeFocus();

    /// <summary>Enter does what a click does, and like a click it waits for the answer to the last one.</summary>
    protected static void Confirms(TextField field, Button button) => field.Submitted = _ =>
    {
        if (UIManager.Instance.GetWindow<ConnectingPanel>() is null)
            button.Click();
    };
}
