namespace Scripts.GameMap.Character;

public sealed class AVGRoleSetting : Asset
{
    public const int LABEL_WIDTH = 100;

    public string Controller = "";
    public string Avatar = "";
    public string HighPrefab = "";
}
