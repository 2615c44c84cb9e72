namespace K7.BattleSystem;

/// <summary>
/// One contribution to a role, with the place that it came from. The text holds what it is about, "#" and the amount:
/// "maxhp#100" of the kind "a" is 100 more hit points.
/// </summary>
public sealed class BattleAffixInstance
{
    /// <summary>The kind of all attributes.</summary>
    public const string Attribute = "a";

    private AffixAsset? asset;
    private string[]? commonArgvs;
    private double? keyArgv;
    private string? pk;

    public BattleAffixInstance(string k, string v, string? source) => (Key, ArgvsString, Source) = (k, v, source);

    /// <summary>An amount of an attribute.</summary>
    public BattleAffixInstance(string attribute, double amount, string source) : this(Attribute, attribute + "#" + amount.Text(), source) =>
        keyArgv = amount;

    public string Key { get; }
    public string ArgvsString { get; }
    public string? Source { get; private set; }
    public int Level { get; set; }
    public string? Tag { get; set; }

    /// <summary>How many affixes a sum is made of.</summary>
    public int Count { get; private set; }

    public string[] CommonArgvs => commonArgvs ??=
        [.. ArgvsString.Split('#')[0].Split(',').Select(argument => argument.StartsWith('.') ? "0" + argument : argument)];

    public double KeyArgv
    {
        get => keyArgv ??= ArgvsString.Split('#') is [_, var amount, ..] ? BattleNumbers.Double(amount) : 0;
        set => keyArgv = value;
    }

    /// <summary>What it is about: "a:maxhp". Affixes of the same are summed.</summary>
    public string PK => pk ??= CommonArgvs[0] == "" ? Key : (Key + ":" + string.Join(',', CommonArgvs)).TrimEnd(',').TrimEnd(':');

    /// <summary>For players: "+100 生命".</summary>
    public string Desc
    {
        get
        {
            asset ??= BattleAssetLoader.Get<AffixAsset>(Key);
            if (asset is null || asset.Desc == "")
                return "";
            var text = asset.Desc;
            if (asset.KeyParam != "")
                text = text.Replace(Placeholder(asset.KeyParam), (KeyArgv < 0 ? "-" : "+") + Math.Abs(KeyArgv).Text());
            if (asset.CommonParam != "")
            {
                foreach (var (parameter, argument) in asset.CommonParams.Zip(CommonArgvs))
                {
                    var name = parameter.Split(':') is [_, "a", ..] ? BattleAssetLoader.Get<AttributeAsset>(argument)?.Name ?? argument : argument;
                    text = text.Replace(Placeholder(parameter), name);
                }
            }
            return text;

            static string Placeholder(string parameter) => "{" + parameter.Split(':')[0] + "}";
        }
    }

    internal BattleAffixInstance BeginSum() =>
        new(Key, ArgvsString, null) { keyArgv = KeyArgv, commonArgvs = CommonArgvs, pk = PK, Count = 1 };

    internal void Add(BattleAffixInstance affix)
    {
        KeyArgv += affix.KeyArgv;
        Source = "Merged";
        Count++;
    }

    internal void Subtract(BattleAffixInstance affix)
    {
        KeyArgv -= affix.KeyArgv;
        Count--;
    }

    /// <summary>The first affix's description, marked when it is more or less than the other.</summary>
    public static string GetAffixComparedString(BattleAffixInstance sourceAffix, BattleAffixInstance targetAffix, bool isReverse)
    {
        const string Better = "<color=#a9ffe0>↑↑", Worse = "<color=#ffa9a9>↓↓";
        return sourceAffix.KeyArgv.CompareTo(targetAffix.KeyArgv) switch
        {
            > 0 => isReverse ? Worse : Better + sourceAffix.Desc + "</color>",
            < 0 => isReverse ? Better : Worse + sourceAffix.Desc + "</color>",
            _ => sourceAffix.Desc,
        };
    }

    public static string GetAffixComparedString(
        BattleAffixInstance sourceAffix, IEnumerable<BattleAffixInstance>? targetTriggers, bool isReverse) =>
        targetTriggers?.FirstOrDefault(affix => affix.Key == sourceAffix.Key) is { } same
            ? GetAffixComparedString(sourceAffix, same, isReverse)
            : sourceAffix.Desc;
}
