namespace Scripts.GameMap.Character;

/// <summary>Somebody who speaks on a map.</summary>
public sealed class RpgCharacterSetting : Asset
{
    /// <summary>The name beside his lines.</summary>
    public string ShowName = "";
    public Sprite? HeadDefault;
    public Sprite? HeadHappy;
    public Sprite? HeadAngry;
}
