namespace QinglanValley;

// The way back by the Escape key.
public sealed partial class UIManager
{
    private bool wasTyping;

    /// <summary>Windows that must do something each frame do it themselves.</summary>
    public override void Step()
    {
        // Whoever types leaves the field first.
        var isTyping = World.System<InputRouter>().Focus is not null;
        if (World.Input.WasPressed(Key.Escape) && !isTyping && !wasTyping)
            GoBack();
        wasTyping = isTyping;
    }

    /// <summary>Does what the cross, the arrow or the "no" of the topmost window does. What covers the others without one stays.</summary>
    public void GoBack()
    {
        var middle = World.System<InputRouter>().Find(new(World.Screen.Width / 2f, World.Screen.Height / 2f));
        foreach (var window in m_allWindow.Values.Where(window => window.IsActive).OrderByDescending(window => window.SortingOrder).ToArray())
        {
            if (window.WayBack is { } back)
            {
                if (back.Interactable)
                    back.Click();
                return;
            }
            if (window.ModalImage is not null)
            {
                window.Close();
                return;
            }
            if (middle?.GetAbove<UIWindow>() == window)
                return;
        }
    }
}
