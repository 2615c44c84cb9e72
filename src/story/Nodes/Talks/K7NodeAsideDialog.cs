/*
 * Waits for Frame.End, then looks for the dialog panel; without one, the line is skipped.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>What the narrator says.</summary>
public sealed class K7NodeAsideDialog : K7SimpleNode
{
    public string m_Dialog = "";

    protected internal override async Task DoExecute()
    {
        await Frame.End();
        if (World.Current.Scenes.First<DialogPanelUI>() is { } panel)
            await panel.ShowAside(m_Dialog);
    }
}
