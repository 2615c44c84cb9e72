namespace Booter;

/// <summary>A question over everything else. It hides before it acts.</summary>
public abstract class Panel : Component
{
    protected void Show()
    {
        Owner.Active = true;
        Transform.SetLast();
    }

    /// <summary>The button does this and nothing else.</summary>
    protected void Set(Button button, string text, Action? action)
    {
        button.GetBelow<Label>(includeInactive: true)?.Text = text;
        button.Clicked = () =>
        {
            Owner.Active = false;
            action?.Invoke();
        };
    }
}
