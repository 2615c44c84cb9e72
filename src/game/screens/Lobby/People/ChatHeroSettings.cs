namespace QinglanValley;

/// <summary>Who may be met in the lobby.</summary>
public sealed class ChatHeroSettings : Asset
{
    public List<ChatHeroSetting> Heroes { get; set; } = [];
}
