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
