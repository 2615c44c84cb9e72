/*
 * Passes on what players do to two services that may or may not be bound: one for analytics, one
 * of the video platform. RegisterEvent hooks the login logic, the hot-patching screen and the
 * event bus; the handlers build a property dictionary and hand it to Track, or to TrackBattle,
 * which first adds the bonus and the player's names. Registration and level-up also go to
 * VeloraEventManager, whose methods run through Report, where a missing service ends the call and
 * an exception is logged. VeloraConfig holds the settings that Init gives the platform's service.
 */
using Properties = System.Collections.Generic.Dictionary<string, object?>;

namespace QinglanValley;

/// <summary>A service that counts what players do. Whoever brings one binds it: <c>Solo&lt;IAnalytics&gt;.Bind(...)</c>.</summary>
public interface IAnalytics
{
    /// <summary>
    /// From the listeners below, teams and bonuses come as JSON text, the rest as plain strings,
    /// numbers and booleans; a value may be null.
    /// </summary>
    void Track(string eventName, IReadOnlyDictionary<string, object?> properties);

    /// <summary>What follows belongs to this player.</summary>
    void Login(string userId);

    /// <summary>What follows belongs to nobody, until the next login.</summary>
    void Logout();
}

/// <summary>The events of <see cref="IAnalytics"/>.</summary>
public static class AnalyticsEventID
{
    /// <summary>
    /// The text sent is the constant's own name, through nameof, so renaming a constant renames the
    /// event for the service that counts it.
    /// </summary>
    public const string send_chat = nameof(send_chat);
    public const string click_mascot_girl = nameof(click_mascot_girl);
    public const string click_help = nameof(click_help);
    public const string infinite_tower_fight = nameof(infinite_tower_fight);
    public const string infinite_tower_finish = nameof(infinite_tower_finish);
    public const string dungeon_fight = nameof(dungeon_fight);
    public const string dungeon_finish = nameof(dungeon_finish);
    public const string leitai_fight = nameof(leitai_fight);
    public const string leitai_finish = nameof(leitai_finish);
    public const string on_click_button = nameof(on_click_button);
    public const string on_panel_show = nameof(on_panel_show);
    public const string rank_fight = nameof(rank_fight);
    public const string rank_finish = nameof(rank_finish);
    public const string deck_change = nameof(deck_change);
}

/// <summary>What an event tells, for callers that learn it piece by piece. Each key once.</summary>
public sealed class AnalyticsProperties
{
    /// <summary>
    /// Stays null until the first Add if nothing was given, so a reader must expect null.
    /// </summary>
    public Dictionary<string, object?>? Properties;

    /// <summary>
    /// Keeps the given dictionary itself, not a copy: a later Add also changes what the caller
    /// holds.
    /// </summary>
    public AnalyticsProperties(Dictionary<string, object?>? properties) => Properties = properties;

    public AnalyticsProperties(string key, object? value) => Add(key, value);

    /// <summary>
    /// Makes the dictionary on first use. A key that is already there throws an ArgumentException
    /// instead of being overwritten.
    /// </summary>
    public void Add(string key, object? value) => (Properties ??= []).Add(key, value);

    /// <summary>
    /// Goes pair by pair, so a duplicate key throws midway and the pairs before it stay added.
    /// </summary>
    public void Add(IReadOnlyDictionary<string, object?> properties)
    {
        foreach (var (key, value) in properties)
            Add(key, value);
    }
}

/// <summary>Tells <see cref="IAnalytics"/> and the video platform what players do, as the event bus hears it.</summary>
public static class AnalyticsEventListeners
{
    private const int FarmDungeon = 1;

    /// <summary>Once: a second time everything is told twice.</summary>
    public static void RegisterEvent()
    {
        LoginLogic.LoggedIn += Login;
        LoginLogic.GameStarted += TrackStep;
        // The login logic and the hot-patching screen both report steps of a start. They end in
        // the same game_start event, told apart by game_start_id.
        Booter.HotPatchingUI.GameStarted += TrackStep;

        var events = GameEventManager.Instance;
        // The handlers are static lambdas that capture nothing; what they report comes from the
        // event's arguments and from static state.
        events.AddEventListener<string, string>(ClientEventID.OnClickButton, static (button, value) =>
            Track(AnalyticsEventID.on_click_button, new() { ["button_key"] = button, ["button_value"] = value }));
        events.AddEventListener<string>(ClientEventID.OnPanelShow, static panel => Track(AnalyticsEventID.on_panel_show, new() { ["PanelName"] = panel }));

        events.AddEventListener<string>(ClientEventID.TryLogin, static account => Track("TryLogin", new() { ["Account"] = account }));
        events.AddEventListener<string>(ClientEventID.TryLogout, static account => Track("TryLogout", new() { ["Account"] = account }));
        events.AddEventListener<string>(ClientEventID.TryRegister, static account =>
        {
            // One event feeds both services: analytics gets the account's name, the platform only
            // the kind of registration.
            Track("TryRegister", new() { ["Account"] = account });
            VeloraEventManager.Instance.Register("account", isSuccess: true);
        });
        events.AddEventListener<int>(ClientEventID.OnPlayerLevelUp, static level => VeloraEventManager.Instance.LevelUp(level));

        events.AddEventListener<string>(ClientEventID.OnStartFarmBattle, static dungeon =>
            TrackBattle(AnalyticsEventID.dungeon_fight, new() { ["dungeon_id"] = dungeon, ["dungeon_type"] = FarmDungeon }));
        events.AddEventListener<string>(ClientEventID.OnStartInfiniteTowerBattle, static floor =>
            TrackBattle(AnalyticsEventID.infinite_tower_fight, new() { ["floor_id"] = floor }));
        // ArenaFight sends the rival's id as text, and as type 1 for practice or 0 for a fight
        // that counts.
        events.AddEventListener<string, int>(ClientEventID.OnStartLeitaiBattle, static (rival, type) =>
            TrackBattle(AnalyticsEventID.leitai_fight, new() { ["rival_uid"] = rival, ["type"] = type }));
        // The team becomes text at the moment of the event, so changes to it during the battle do
        // not alter what was reported.
        events.AddEventListener<string, ClientTeamInfo>(ClientEventID.OnStartRankBattle, static (rival, team) =>
            TrackBattle(AnalyticsEventID.rank_fight, new() { ["rival_uid"] = rival, ["final_team"] = Json(team) }));

        // The bonus travels beside the properties, not in them, because TrackBattle decides
        // whether it is worth a key.
        events.AddEventListener<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnFarmBattleFinish, static (dungeon, isWin, team, bonus) =>
            TrackBattle(AnalyticsEventID.dungeon_finish, new() { ["dungeon_id"] = dungeon, ["isWin"] = isWin, ["final_team"] = Json(team) }, bonus));
        events.AddEventListener<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, static (floor, isWin, team, bonus) =>
            TrackBattle(AnalyticsEventID.infinite_tower_finish, new() { ["floor_id"] = floor, ["isWin"] = isWin, ["final_team"] = Json(team) }, bonus));
        events.AddEventListener<string, bool, int>(ClientEventID.OnLeitaiBattleFinish, static (rival, isWin, type) =>
            TrackBattle(AnalyticsEventID.leitai_finish, new() { ["rival_uid"] = rival, ["isWin"] = isWin, ["type"] = type }));
        events.AddEventListener<string, bool, ClientTeamInfo, ClientTeamInfo>(ClientEventID.OnRankBattleFinish, static (rival, isWin, team, rivalTeam) => TrackBattle(
            AnalyticsEventID.rank_finish,
            new() { ["rival_uid"] = rival, ["isWin"] = isWin, ["final_team"] = Json(team), ["rival_final_team"] = Json(rivalTeam) }));
    }

    /// <summary>Does nothing: the listeners stay as long as the game runs.</summary>
    public static void UnRegisterEvent() { }

    /// <summary>
    /// The invariant culture keeps the id's text the same whatever the language of the device, so
    /// one player stays one user.
    /// </summary>
    public static void Login(int uid) => Solo<IAnalytics>.One?.Login(uid.ToString(CultureInfo.InvariantCulture));

    public static void Logout() => Solo<IAnalytics>.One?.Logout();

    /// <summary>How far a start came.</summary>
    private static void TrackStep(string step) => Track("game_start", new() { ["game_start_id"] = step });

    /// <summary>
    /// An event that comes before a service is bound is dropped, not kept for later.
    /// </summary>
    private static void Track(string name, Properties properties) => Solo<IAnalytics>.One?.Track(name, properties);

    /// <summary>
    /// Writes into the dictionary it is given, so each call needs a fresh one, as the handlers
    /// above make.
    /// </summary>
    private static void TrackBattle(string name, Properties properties, List<BonusDTO>? bonus = null)
    {
        // With no list or an empty one the key is left out altogether, so the service sees no
        // "bonus" rather than an empty array.
        if (bonus is { Count: > 0 })
            properties["bonus"] = Json(bonus);
        // Comes after the event's own properties, which therefore win over the common ones.
        AddPublicProperty(properties);
        Track(name, properties);
    }

    private static void AddPublicProperty(Properties properties)
    {
        // TryAdd leaves a key that the event has set already, where Add would throw. Before the
        // player's data is there, role_name is still sent, with null.
        properties.TryAdd("user_name", LoginLogic.UserName);
        properties.TryAdd("role_name", GameHostApiCtrl.Current?.Root?.Name);
    }

    private static string? Json(object value) => KXJsonFacade.ToJson(value);
}

/// <summary>Reports to the video platform. Without its service nothing happens; a report that fails is logged and disturbs nobody.</summary>
public sealed class VeloraEventManager : KXSingleton<VeloraEventManager>
{
    /// <summary>
    /// Goes with each purchase, so callers give only the amount.
    /// </summary>
    private const string Currency = "¥";

    /// <summary>What the platform knows this game by.</summary>
    public string AppId { get; set; } = "318204";

    /// <summary>
    /// AppId is read during this call, so another id must be set before it. The settings beyond id
    /// and channel keep the defaults of VeloraConfig.
    /// </summary>
    public void Init(string channel) => Report("VeloraEventManager初始化失败：", sdk => sdk.Init(new(AppId, channel)));

    public void Register(string type, bool isSuccess) => Report("RegisterEvent失败：", sdk => sdk.OnEventRegister(type, isSuccess));

    public void Purchase(string productType, string productName, string productId, int productNum, string payChannel, bool isSuccess, int amount) => Report(
        "PurchaseEvent失败：", sdk => sdk.OnEventPurchase(productType, productName, productId, productNum, payChannel, Currency, isSuccess, amount));

    public void CreateRole(string roleId) => Report("CreateRoleEvent失败：", sdk => sdk.OnEventCreateGameRole(roleId));

    public void LevelUp(int level) => Report("LevelUpEvent失败：", sdk => sdk.OnEventUpdateLevel(level));

    /// <summary>
    /// The parameters are turned into JSON inside the callback: that work is skipped without a
    /// service, and its failure is logged like one of the service. If no text comes out, "{}" keeps
    /// the promise of one JSON object.
    /// </summary>
    public void CustomEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) =>
        Report($"自定义事件{eventName}提交失败：", sdk => sdk.OnEventV3(eventName, KXJsonFacade.ToJson(parameters) ?? "{}"));

    /// <summary>
    /// The one way to the platform's service for the methods above. It runs the callback at once,
    /// on the caller's thread; failure is the text that opens the log entry.
    /// </summary>
    private static void Report(string failure, Action<IVeloraSdk> report)
    {
        if (Solo<IVeloraSdk>.One is not { } sdk)
            return;
        try
        {
            // Only what is thrown during this call is caught. Work that the service goes on with
            // by itself is outside the try.
            report(sdk);
        }
        catch (Exception e)
        {
            // Adding the exception to the text writes its type, message and stack trace, not just
            // the message.
            EngineConsole.Error(failure + e);
        }
    }
}

/// <summary>The event service of the video platform. A build for a device that has it binds it: <c>Solo&lt;IVeloraSdk&gt;.Bind(...)</c>.</summary>
public interface IVeloraSdk
{
    void Init(VeloraConfig config);

    void OnEventRegister(string type, bool isSuccess);
    void OnEventPurchase(string productType, string productName, string productId, int productNum, string payChannel, string currency, bool isSuccess, int amount);
    void OnEventCreateGameRole(string roleId);
    void OnEventUpdateLevel(int level);

    /// <param name="parameters">One JSON object.</param>
    void OnEventV3(string eventName, string parameters);
}

/// <summary>How the video platform's event service works in this game.</summary>
public sealed record VeloraConfig(string AppId, string Channel)
{
    /// <summary>
    /// Init names none of the settings from here on, so the service gets these defaults: 0 here,
    /// the log and the device's number off, the other three on.
    /// </summary>
    public int UriConfig { get; init; }

    /// <summary>Whether the service also counts what it sees by itself.</summary>
    public bool AutoTrackEnabled { get; init; } = true;

    public bool LogEnable { get; init; }

    /// <summary>Whether the service may read the number of the device.</summary>
    public bool ImeiEnable { get; init; }

    public bool EnablePlay { get; init; } = true;
    public bool EncryptAndCompress { get; init; } = true;
}
