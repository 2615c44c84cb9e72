namespace Scripts.GameMap.Character;

/// <summary>Somebody who speaks on a map.</summary>
public sealed class RpgCharacterSetting : Asset
{
    /// <summary>For authors: no window shows it, so lines begin with a name where players need one.</summary>
    public string ShowName = "";

    /// <summary>His portrait beside all his lines.</summary>
    public Sprite? HeadDefault;

    // Kept with him, and not shown yet.
    public Sprite? HeadHappy;
    public Sprite? HeadAngry;
}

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
