using RV58.Server.Shared.RpgSystem;

namespace GameHost.Services;

/// <summary>Where a player is in the story, and what the story remembers.</summary>
[KXService("GameHost")]
public sealed class StoryService : PlayerService
{
    [KXSMethod]
    public bool NewChapter(string chapterId) => StoryPath.Begin(Data.RpgData, chapterId);

    [KXSMethod]
    public bool ContinueStory(string storyId) => StoryPath.Continue(Data.RpgData, storyId);

    [KXSMethod]
    public bool SwitchToSceneInChapter(string sceneKey) => StoryPath.Enter(Data.RpgData, sceneKey);

    [KXSMethod]
    public bool ContainsFlag(RpgDomain type, string flag) => Flags(type)?.Contains(flag) ?? false;

    [KXSMethod]
    public double GetFlagValue(RpgDomain type, string flag) =>
        double.TryParse(Flags(type)?.GetString(flag), System.Globalization.CultureInfo.InvariantCulture, out var value) ? value : 0;

    [KXSMethod]
    public bool SetFlagValue(RpgDomain type, string flag, double value)
    {
        if (Flags(type) is not { } flags || !double.IsFinite(value))
            return false;
        flags.SetDouble(flag, value);
        return true;
    }

    [KXSMethod]
    public bool IncreaseFlag(RpgDomain type, string flag, double value) => SetFlagValue(type, flag, GetFlagValue(type, flag) + value);

    [KXSMethod]
    public bool RunServerScript(CMsgRunServerScript clientEnv) => Run(clientEnv.ScriptId, []);

    [KXSMethod]
    public ServerStoryResult ExecuteServerStory(string luaFile, string func)
    {
        var items = new Dictionary<string, int>();
        return Run(string.IsNullOrEmpty(func) ? luaFile : func, items)
            ? new() { Code = ServerCode.OK, Msg = "", Result = 1, Items = items }
            : new() { Code = ServerCode.ERROR, Msg = "没有这段故事", Items = items };
    }

    [KXSMethod]
    public int UpdateGameMapInfo(CMsgGameMapUpdate req)
    {
        if (!string.IsNullOrEmpty(req.mapKey))
        {
            Data.CurrentMap = req.mapKey;
            (Data.CurrentGameMap ??= Data.Domain.Create<GameMapRecord>()).MapKey = req.mapKey;
            // He comes back to where he left.
            StoryPath.Enter(Data.RpgData, req.mapKey);
        }
        return ServerCode.OK;
    }

    [KXSMethod]
    public void DeleteGameMapSave()
    {
        Data.CurrentMap = "";
        Data.CurrentGameMap = null;
    }

    [KXSMethod]
    public void FinishAVGScene(string beanId) => Data.AVGCounter[beanId] = Data.AVGCounter.ValueOr(beanId, 0) + 1;

    [KXSMethod]
    public string GameMapStatusChanged(string value) => value;

    private RpgDomainParas? Flags(RpgDomain type) => type == RpgDomain.Event ? null : Data.RpgData.GetDomainParas(type);

    private bool Run(string? id, Dictionary<string, int> gained)
    {
        if (!Host.Content.StoryEffects.TryGetValue(id ?? "", out var effect))
            return false;
        var mark = "story_" + effect.id;
        if (effect.once && Data.HasKeyValues(mark))
            return true;
        Data.KeyValues[mark] = "1";
        foreach (var (level, values) in effect.set)
            if (Enum.TryParse<RpgDomain>(level, out var domain) && Flags(domain) is { } flags)
                foreach (var (name, value) in values)
                    flags.SetString(name, value);
        if (Data.RpgData.CurrentChapter is { } chapter)
            foreach (var (name, level) in effect.cards)
                chapter.CardsBag.Carry(name, level);
        // "Money,,200"
        var lines = effect.bonus.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(',')).Select(parts => parts[0] switch
        {
            "Money" or "Gold" => $"{parts[0].ToLowerInvariant()}:{parts[2]}",
            var kind => $"{kind.ToLowerInvariant()}:{parts[1]}#{parts[2]}",
        });
        foreach (var bonus in Grants.Give(Data, string.Join('\n', lines)))
            gained[string.IsNullOrEmpty(bonus.ID) ? bonus.Type.ToString() : bonus.ID] = bonus.Count;
        return true;
    }
}
