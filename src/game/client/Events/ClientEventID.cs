namespace QinglanValley;

/// <summary>
/// The events that screens, procedures and the way to the game host tell each other, each with the arguments that it carries;
/// without any where none is named.
/// </summary>
public static class ClientEventID
{
    public static readonly int RefreshHotPatchingInfo = StringId.StringToHash(nameof(RefreshHotPatchingInfo));

    public static readonly int EnterLoginProcedure = StringId.StringToHash(nameof(EnterLoginProcedure));

    /// <summary>The main scene stands, and nothing hides it any more.</summary>
    public static readonly int EnterMainProcedure = StringId.StringToHash(nameof(EnterMainProcedure));

    /// <summary>The player, or a failure, ends the session.</summary>
    public static readonly int Logout = StringId.StringToHash(nameof(Logout));

    /// <summary>The guide looks whether its next task is due.</summary>
    public static readonly int TriggerGuide = StringId.StringToHash(nameof(TriggerGuide));

    /// <summary><c>BattleWarp</c>: the order.</summary>
    public static readonly int BattleStart = StringId.StringToHash(nameof(BattleStart));

    public static readonly int BattleFinish = StringId.StringToHash(nameof(BattleFinish));

    /// <summary><c>int</c>: the account's new level.</summary>
    public static readonly int OnPlayerLevelUp = StringId.StringToHash(nameof(OnPlayerLevelUp));

    /// <summary><c>string</c>: the card's key. <c>int</c>: its new level.</summary>
    public static readonly int OnRoleLevelUp = StringId.StringToHash(nameof(OnRoleLevelUp));

    /// <summary><c>string</c>: the card's key. <c>int</c>: its new level.</summary>
    public static readonly int OnSkillLevelUp = StringId.StringToHash(nameof(OnSkillLevelUp));

    /// <summary>Something new may have come, or been seen.</summary>
    public static readonly int OnCheckRedDot = StringId.StringToHash(nameof(OnCheckRedDot));

    /// <summary><c>string</c>: a message. <c>Action&lt;bool&gt;</c>: takes the player's answer.</summary>
    public static readonly int OnCheckNeedReconnection = StringId.StringToHash(nameof(OnCheckNeedReconnection));

    /// <summary><c>string</c>: the reason.</summary>
    public static readonly int OnConnectionBroken = StringId.StringToHash(nameof(OnConnectionBroken));

    /// <summary><c>CallInfo</c>: the call that failed.</summary>
    public static readonly int OnServerCallError = StringId.StringToHash(nameof(OnServerCallError));

    /// <summary><c>string</c>: the account.</summary>
    public static readonly int TryRegister = StringId.StringToHash(nameof(TryRegister));

    /// <summary><c>string</c>: the account.</summary>
    public static readonly int TryLogin = StringId.StringToHash(nameof(TryLogin));

    /// <summary><c>string</c>: the account.</summary>
    public static readonly int TryLogout = StringId.StringToHash(nameof(TryLogout));

    /// <summary><c>string</c>: the button's name. <c>string</c>: a value.</summary>
    public static readonly int OnClickButton = StringId.StringToHash("ClickButton");

    /// <summary><c>string</c>: the name that players know the window by.</summary>
    public static readonly int OnPanelShow = StringId.StringToHash(nameof(OnPanelShow));

    /// <summary><c>string</c>: the floor's id.</summary>
    public static readonly int OnStartInfiniteTowerBattle = StringId.StringToHash(nameof(OnStartInfiniteTowerBattle));

    /// <summary><c>string</c>: the floor's id. <c>bool</c>: won. <c>ClientTeamInfo</c>: the player's team. <c>List&lt;BonusDTO&gt;</c>: the rewards.</summary>
    public static readonly int OnInfiniteTowerBattleFinish = StringId.StringToHash(nameof(OnInfiniteTowerBattleFinish));

    /// <summary><c>string</c>: the dungeon's id.</summary>
    public static readonly int OnStartFarmBattle = StringId.StringToHash(nameof(OnStartFarmBattle));

    /// <summary><c>string</c>: the dungeon's id. <c>bool</c>: won. <c>ClientTeamInfo</c>: the player's team. <c>List&lt;BonusDTO&gt;</c>: the rewards.</summary>
    public static readonly int OnFarmBattleFinish = StringId.StringToHash(nameof(OnFarmBattleFinish));

    /// <summary><c>string</c>: the rival's id. <c>int</c>: 0 for a challenge, 1 for practice.</summary>
    public static readonly int OnStartLeitaiBattle = StringId.StringToHash(nameof(OnStartLeitaiBattle));

    /// <summary><c>string</c>: the rival's id. <c>bool</c>: won. <c>int</c>: 0 for a challenge, 1 for practice.</summary>
    public static readonly int OnLeitaiBattleFinish = StringId.StringToHash(nameof(OnLeitaiBattleFinish));

    /// <summary><c>string</c>: the rival's id. <c>ClientTeamInfo</c>: the player's team.</summary>
    public static readonly int OnStartRankBattle = StringId.StringToHash(nameof(OnStartRankBattle));

    /// <summary><c>string</c>: the rival's id. <c>bool</c>: won. <c>ClientTeamInfo</c>: the player's team. <c>ClientTeamInfo</c>: the rival's.</summary>
    public static readonly int OnRankBattleFinish = StringId.StringToHash(nameof(OnRankBattleFinish));
}
