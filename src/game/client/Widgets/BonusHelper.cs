/*
 * Builds the BonusShowInfo entries that reward widgets draw, from BonusDTO objects, a dictionary
 * of keys and counts, or text lines. Cards, items and currencies in text become a DTO and pass
 * through the DTO overload, while OneOf builds the choices between sets or orbs directly. Names,
 * pictures and descriptions come mostly from table rows, stars from the player's data on the host.
 * Clickable is the last step on these paths and ties the entry to the shared Clicked handler.
 */
using System.Globalization;
using K7.Shared.Bean;
using K7.ServerAPI;
using QinglanValley;
using RV58.Bean;

namespace RV58;

/// <summary>Turns rewards into what players see of them: those that the game host gave, and those that rows and letters promise.</summary>
public static class BonusHelper
{
    private const string Icons = "Assets/BuildSource/Icons_Items/";
    private const string Covers = "Assets/BuildSource/CardCover/";

    /// <summary>What a click on a shown reward does.</summary>
    public static Action<BonusShowInfo> Clicked { get; set; } = _ => { };

    public static BonusShowInfo ConvertToShowInfo(BonusDTO dto)
    {
        // An unknown type is logged and gives a blank entry instead of null, so a converted list
        // keeps its length and order.
        var info = dto.Type switch
        {
            BonusType.Equip => Piece(dto),
            BonusType.SynchroOrb => Orb(dto),
            BonusType.Gold => Show("元宝", Icons + "jinyuanbao.png", "在商店可换祈福灵珠和珍稀卡牌。", 5, 100),
            BonusType.Money => Show("金钱", Icons + "coin.png", "升级、强化、买东西都用它。", 3, 90),
            BonusType.Card => Card(dto),
            BonusType.Item or BonusType.OtherCurrency => Thing(dto),
            _ => Unreadable($"{dto.Type}:{dto.ID}#{dto.Count}") ?? new(),
        };
        // These values must be set before Clickable, because the click handler passes on the
        // record made there.
        return Clickable(info with { Type = dto.Type, Key = dto.ID ?? "", Count = dto.Count, UUID = dto.UUID ?? "" });
    }

    public static List<BonusShowInfo> ConvertToShowInfoList(List<BonusDTO> bonusList) => bonusList.ConvertAll(ConvertToShowInfo);

    /// <summary>What a step of a story gave: how many of each thing, by its key; money by the name of its type.</summary>
    public static List<BonusShowInfo> ConvertToShowInfoList(Dictionary<string, int> given) => [.. given.Select(static one => ConvertToShowInfo(one.Key switch
    {
        nameof(BonusType.Money) => BonusDTO.MakeMoneyBonus(one.Value),
        nameof(BonusType.Gold) => BonusDTO.MakeBonus(BonusType.Gold, "", one.Value, ""),
        var key => BonusDTO.MakeBonus(Gamecard.GetCard(key) is null ? BonusType.Item : BonusType.Card, key, one.Value, ""),
    }))];

    /// <summary>One line: "item:祈福灵珠#1". Without a count where one belongs it means nothing; what can't be read is null.</summary>
    public static BonusShowInfo? ConvertToShowInfo(string str)
    {
        // Splits at the first colon only: "item:祈福灵珠#1" gives "item" and "祈福灵珠#1", and later
        // colons stay in the content.
        if (str.Split(':', 2) is not [var kind, var content])
            return Unreadable(str);
        switch (kind)
        {
            case "card" or "item" or "currency":
                var type = kind switch { "card" => BonusType.Card, "item" => BonusType.Item, _ => BonusType.OtherCurrency };
                // Without a row there is no name and no picture to show.
                return CreateFromStr(type, content) is { } dto && ConvertToShowInfo(dto) is { Name: not "" } info ? info : Unreadable(str);
            // The whole content is the count here, as in "money:50". The three Chinese kinds serve
            // as their own currency keys.
            case "money" or "gold" or "钥匙碎片" or "擂台券" or "副本挑战券":
                var count = 0;
                // Empty content passes with count 0, so "money:" gives an entry here, which the
                // list overload then drops.
                if (content.Length > 0 && !int.TryParse(content, CultureInfo.InvariantCulture, out count))
                    return Unreadable(str);
                return ConvertToShowInfo(kind switch
                {
                    "money" => BonusDTO.MakeMoneyBonus(count),
                    "gold" => BonusDTO.MakeBonus(BonusType.Gold, "", count, ""),
                    _ => BonusDTO.MakeBonus(BonusType.OtherCurrency, kind, count, ""),
                });
            case "taozhuang":
                return OneOf(str, content, BonusType.Equip, "装备", id => TaozhuangBean.Get(id) is { } set ? (set.id, set.showname) : null);
            case "synchroorb":
                return OneOf(str, content, BonusType.SynchroOrb, "契印", id => SynchroOrbBean.Get(id) is { } orb ? (orb.id, orb.showname) : null);
            default:
                // An unknown kind is logged and becomes a blank entry with count 0, which the list
                // overload filters out.
                return Unreadable(str) ?? Clickable(new());
        }
    }

    /// <summary>Lines that can't be read, or bring nothing, are left out.</summary>
    public static List<BonusShowInfo> ConvertToShowInfoList(string? str) =>
    [
        .. (str ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(ConvertToShowInfo).OfType<BonusShowInfo>().Where(info => info.Count > 0),
    ];

    /// <param name="content">A key, and perhaps '#' and a count.</param>
    public static BonusDTO? CreateFromStr(BonusType type, string content)
    {
        // Stays 1 when no count follows: "祈福灵珠" gives 1, "祈福灵珠#3" gives 3. A missing key or a
        // count that is no number gives null.
        var count = 1;
        return content.Split('#', StringSplitOptions.RemoveEmptyEntries) is [var key, .. var rest]
            && (rest.Length == 0 || int.TryParse(rest[0], CultureInfo.InvariantCulture, out count))
            ? BonusDTO.MakeBonus(type, key, count, null)
            : null;
    }

    /// <summary>One of each kind, with the counts added up.</summary>
    public static List<BonusShowInfo> MergeBonusShow(List<BonusShowInfo> bonusList) =>
        [.. BonusShowInfo.Merge(bonusList)];

    private static BonusShowInfo Piece(BonusDTO dto)
    {
        var row = EquipmentBean.Get(dto.ID);
        // The star is that of the player's own piece, found by UUID, or 2 when there is no host or
        // no such piece.
        var star = GameHostApiCtrl.Current?.Root?.GetEquipmentByUuid(dto.UUID)?.Star ?? 2;
        return Show(row?.showname, Icons + row?.resourcepath + ".png", row?.Taozhuang?.desc, star, star);
    }

    private static BonusShowInfo Orb(BonusDTO dto)
    {
        var row = SynchroOrbBean.Get(dto.ID);
        var star = GameHostApiCtrl.Current?.Root?.GetSynchroOrbsByUuid(dto.UUID)?.Star ?? 2;
        return Show(row?.showname, Icons + row?.resourcepath + ".png", row?.desc, star, star);
    }

    private static BonusShowInfo Card(BonusDTO dto)
    {
        var row = Gamecard.GetCard(dto.ID);
        // A skill's picture lies directly in the cover folder, a hero's in a subfolder named by
        // its key. Other types and missing rows get an empty path.
        var cover = row?.Type switch
        {
            GameCardType.SKILL => $"{Covers}{dto.ID}.png",
            GameCardType.HERO => $"{Covers}{dto.ID}/{dto.ID}_头像.png",
            _ => "",
        };
        var rare = GamecardInitLevel.GetRare(row?.quality);
        return Show(row?.showname, cover, row?.desc, rare, rare);
    }

    private static BonusShowInfo Thing(BonusDTO dto)
    {
        var row = Item.GetItem(dto.ID);
        // A missing row leaves the name empty, and by that the text overload rejects the line.
        return Show(row?.showname, Icons + row?.icon + ".png", row?.desc, row?.quality ?? 0, row?.quality ?? 0);
    }

    /// <param name="content">Ids, a count, and one part more.</param>
    private static BonusShowInfo? OneOf(string line, string content, BonusType type, string name, Func<string, (string? Id, string? Name)?> find)
    {
        // In "A#B#1#x" the ids are A and B and the count is 1; the last part is not read.
        var parts = content.Split('#');
        if (parts.Length < 3 || !int.TryParse(parts[^2], CultureInfo.InvariantCulture, out var count))
            return Unreadable(line);
        // Ids without a row come back as null and OfType drops them, so one known id is enough.
        var found = parts[..^2].Select(find).OfType<(string? Id, string? Name)>().ToList();
        // The description joins the names found with "或", but Key holds just the first id.
        return found.Count == 0 ? Unreadable(line) : Clickable(
            Show(name, Icons + "lihe.png", string.Join("或", found.Select(one => one.Name)), 2, 2) with { Type = type, Key = found[0].Id ?? "", Count = count });
    }

    private static BonusShowInfo Show(string? name, string icon, string? desc, int rare, int priority) =>
        new() { Name = name ?? "", IconPath = icon, Desc = desc ?? "", Rare = rare, Priority = priority };

    private static BonusShowInfo Clickable(BonusShowInfo info)
    {
        BonusShowInfo shown = null!;
        // The lambda captures the variable, so a click passes this very record. A later copy made
        // by "with" keeps the handler and still reports this one. Clicked is read at the click, so
        // a handler set afterwards also serves existing entries.
        return shown = info with { OnClick = () => Clicked(shown) };
    }

    /// <summary>Says so in the log. There is nothing to show.</summary>
    private static BonusShowInfo? Unreadable(string line)
    {
        KXUtils.LogError("奖励无法识别：" + line);
        // The constant null lets callers log and give up in one expression, or go on with a blank
        // entry through "??".
        return null;
    }
}
