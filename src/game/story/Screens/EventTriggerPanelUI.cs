namespace Scripts.GameMap;

/// <summary>What the player can do where he stands: a button for each event, the oldest first.</summary>
public sealed class EventTriggerPanelUI : Component
{
    private readonly List<IGameEvent> _activeGameEvents = [];

    public Button[] buttons = null!;

    /// <summary>One that begins by itself does so at once.</summary>
    public void AddGameEvent(IGameEvent evt)
    {
        if (evt.GetInteraction().IsAutoTrigger)
        {
            evt.OnTrigger();
            return;
        }
        _activeGameEvents.Add(evt);
        Refresh();
    }

    public void RemoveGameEvent(IGameEvent evt)
    {
        _activeGameEvents.Remove(evt);
        Refresh();
    }

    public void RemoveAll()
    {
        _activeGameEvents.Clear();
        Refresh();
    }

    public void SetPanelActive(bool isOn) => Owner.Active = isOn;

    protected override void OnStart() => Refresh();

    private void Refresh()
    {
        for (var i = 0; i < buttons.Length; i++)
        {
            buttons[i].Owner.Active = i < _activeGameEvents.Count;
            if (i >= _activeGameEvents.Count)
                continue;
            var one = _activeGameEvents[i];
            buttons[i].Label!.Text = $"{one.GetInteraction().ButtonText}({one.GetObjectName()})";
            buttons[i].Clicked = one.OnTrigger;
        }
    }
}
