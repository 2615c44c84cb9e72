namespace Scripts.GameMap.Character;

public sealed class AVGRoleSetting : Asset
{
    public const int LABEL_WIDTH = 100;

    public string Controller = "";
    public string Avatar = "";
    public string HighPrefab = "";

    /// <summary>Who is drawn for him; empty when nobody is.</summary>
    internal string Character =>
        HighPrefab.Length > 0 && World.Current.Assets.Get<SceneObject>(HighPrefab)?.GetBelow<Figure>(includeInactive: true) is { } figure ? figure.Character : "";
}
