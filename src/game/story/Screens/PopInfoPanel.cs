namespace Scripts.GameMap;

/// <summary>Short messages of a map. With more at once than there are places, the newest is lost.</summary>
public sealed class PopInfoPanel : Component
{
    private const float Seconds = 1.5f;

    public SceneObject[] m_Popinfos = null!;

    public void DisplayPopInfo(string info)
    {
        if (Array.Find(m_Popinfos, one => !one.Active) is { } free)
            Show(free, info).Forget();
    }

    private static async Task Show(SceneObject place, string info)
    {
        place.GetBelow<Label>(includeInactive: true)!.Text = info;
        place.Active = true;
        await Frame.Wait(Seconds);
        if (!place.IsGone())
            place.Active = false;
    }
}
