using YamlDotNet.Core;
using YamlDotNet.Serialization;

namespace GameHost;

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

/// <summary>Something that people in the valley say.</summary>
public sealed class GossipLine
{
    public string name { get; set; } = "";
    public string text { get; set; } = "";

    /// <summary>What is said next, and never without this.</summary>
    public GossipLine? answer { get; set; }

    /// <summary>Only players who have come this far hear it.</summary>
    public int area { get; set; }
}

/// <summary>A letter that comes by itself.</summary>
public sealed class Letter
{
    public string when { get; set; } = "";
    public string Title { get; set; } = "";
    public string Content { get; set; } = "";
    public string Bonus { get; set; } = "";
}

/// <summary>An opponent who is always there.</summary>
public sealed class Rival
{
    public string name { get; set; } = "";
    public int level { get; set; }
    public string head { get; set; } = "";
    public List<string> heroes { get; set; } = [];
    public List<string> skills { get; set; } = [];
    public int cardLevel { get; set; }
}

/// <summary>What the host keeps when a story map gets this far.</summary>
public sealed class StoryEffect
{
    public string id { get; set; } = "";
    public bool once { get; set; }

    /// <summary>Parameters by the level of the story that has them.</summary>
    public Dictionary<string, Dictionary<string, string>> set { get; set; } = [];

    /// <summary>What the player carries in this chapter from now on, with its level; 0 takes it away again.</summary>
    public Dictionary<string, int> cards { get; set; } = [];

    /// <summary>"kind,key,count", one a line.</summary>
    public string bonus { get; set; } = "";
}
