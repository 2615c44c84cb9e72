using YamlDotNet.Core;
using YamlDotNet.Serialization;

namespace GameHost.Content;

/// <summary>What the host hands out, as its authors wrote it.</summary>
public sealed class HostContent
{
    public const string MainShop = "基础商店";

    private readonly Dictionary<string, List<ShopItem>> shops;
    private readonly Dictionary<string, string> texts;
    private readonly Dictionary<string, string> chests;

    /// <exception cref="InvalidDataException">It says where a file is wrong.</exception>
    public HostContent(string folder)
    {
        var reader = new DeserializerBuilder().IncludeNonPublicProperties().Build();
        shops = Read<Dictionary<string, List<ShopItem>>>("ShopItem");
        texts = Read<Dictionary<string, string>>("notice");
        chests = Read<Dictionary<string, string>>("chests");
        DailyTasks = Read<List<DailyTaskNode>>("DailyTaskNode");
        CheckIns = Read<List<SevenDaysCheckInNode>>("SevenDaysCheckInNode");
        LevelRewards = Read<List<PlayerLevelUpgradeBonusNode>>("PlayerLevelUpgradeBonusNode");
        Letters = Read<List<Letter>>("mails");
        Rivals = Read<List<Rival>>("rivals");
        Gossip = Read<List<GossipLine>>("chat");
        StoryEffects = Read<List<StoryEffect>>("story").ToDictionary(effect => effect.id);

        T Read<T>(string name)
        {
            var file = Path.Combine(folder, name + ".yaml");
            try
            {
                return reader.Deserialize<T>(File.ReadAllText(file));
            }
            catch (YamlException e)
            {
                throw new InvalidDataException($"{file}({e.Start.Line},{e.Start.Column}): error CONTENT: {e.GetBaseException().Message}", e);
            }
        }
    }

    public List<DailyTaskNode> DailyTasks { get; }
    public List<SevenDaysCheckInNode> CheckIns { get; }
    public List<PlayerLevelUpgradeBonusNode> LevelRewards { get; }
    public List<Letter> Letters { get; }

    /// <summary>Players who are always there, the best first.</summary>
    public List<Rival> Rivals { get; }

    public List<GossipLine> Gossip { get; }
    public IReadOnlyDictionary<string, StoryEffect> StoryEffects { get; }

    public List<ShopItem> Shop(string? name) => shops.GetValueOrDefault(name ?? "", []);

    public ShopItem? ShopItem(string? shop, string? id) => Shop(shop).Find(item => item.Id == id);

    /// <summary>Notices and agreements, by the names that clients ask for.</summary>
    public string Text(string? key) => texts.GetValueOrDefault(key ?? "", "");

    /// <summary>What is in a chest of this rarity.</summary>
    public string Chest(string rarity) => chests.GetValueOrDefault(rarity, "");
}
