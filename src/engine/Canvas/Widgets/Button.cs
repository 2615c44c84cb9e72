namespace Engine;

/// <summary>Does something when it is clicked: <c>button.Clicked += Buy;</c></summary>
public class Button : Control, IClickHandler
{
    /// <summary>Null takes all listeners away.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Does what a click does, at once, whether or not a player could click it now.</summary>
    public void Click() => EngineConsole.Guard(Clicked);

    public virtual void OnClick(PointerEvent e)
    {
        if (e.Button == 0 && IsUsable)
            Click();
    }
}
