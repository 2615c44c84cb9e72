namespace K7.BattleGUI;

/// <summary>The battle screen: what is told to the player beside what happens on the field.</summary>
public sealed partial class BattleView : Component
{
    private const int MostLines = 20;

    private readonly List<string> _logList = [];
    private int shownInfo;

    public static BattleView? I => World.CurrentOrNull?.Scenes.Only<BattleView>(includeInactive: true);

    public FloatingTexts m_TextDamageManager = null!;

    /// <summary>Has a label called "Text".</summary>
    public SceneObject m_PopInfo = null!;

    public Label m_BattleLogText = null!;

    /// <summary>A line over the field, for some seconds.</summary>
    public void ShowPopInfo(string content, float duration)
    {
        m_PopInfo.Active = true;
        if (m_PopInfo.Find("Text")?.Get<Label>() is { } label)
            label.Text = content;
        HidePopInfo(++shownInfo, duration).Forget();
    }

    public void AddBattleLog(string log)
    {
        _logList.Add(log);
        if (_logList.Count > MostLines)
            _logList.RemoveAt(0);
        m_BattleLogText.Text = string.Join('\n', _logList);
    }

    private async Task HidePopInfo(int shown, float duration)
    {
        await Frame.Wait(duration);
        if (shown == shownInfo)
            m_PopInfo.Alive()?.Active = false;
    }
}
