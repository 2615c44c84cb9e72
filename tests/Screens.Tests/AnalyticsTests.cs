using K7.BattleSystem.ServerShared;
using K7Engine.Runtime.Event;
using RV58.Server.Shared;

namespace Screens.Tests;

public sealed class AnalyticsTests : IDisposable
{
    // A service stays bound for good.
    private static readonly Services told = new();

    private readonly ScreenTest game = new();

    public AnalyticsTests()
    {
        Solo<INJson, NJsonImpl>.Bind();
        Solo<IAnalytics>.Bind(told);
        Solo<IVeloraSdk>.Bind(told);
        AnalyticsEventListeners.RegisterEvent();
    }

    public void Dispose()
    {
        told.Events.Clear();
        game.Dispose();
    }

    [Theory]
    [InlineData(0, "dungeon_id, isWin, final_team, user_name, role_name")]
    [InlineData(1, "dungeon_id, isWin, final_team, bonus, user_name, role_name")]
    public void The_end_of_a_battle_is_told_with_its_team_and_rewards(int rewards, string expected)
    {
        GameEventManager.Instance.Send(
            ClientEventID.OnFarmBattleFinish, "wulin", true, new ClientTeamInfo { TeamLevel = 7 }, Enumerable.Repeat(BonusDTO.MakeMoneyBonus(5), rewards).ToList());
        var (name, properties) = Assert.Single(told.Events);
        Assert.Equal("dungeon_finish", name);
        Assert.Equal(expected, string.Join(", ", properties.Keys));
        Assert.Equal(("wulin", true), (properties["dungeon_id"], properties["isWin"]));
        Assert.Contains("\"TeamLevel\":7", (string)properties["final_team"]!);
    }

    [Fact]
    public void The_platform_hears_of_a_registration_and_its_failures_disturb_nobody()
    {
        GameEventManager.Instance.Send(ClientEventID.TryRegister, "阿青");
        Assert.Equal(["TryRegister", "account True"], told.Events.ConvertAll(one => one.Name));
        GameEventManager.Instance.Send(ClientEventID.OnPlayerLevelUp, 8);
        Assert.StartsWith("LevelUpEvent失败：", Assert.Single(game.Errors));
        game.Errors.Clear();
    }

    [Fact]
    public void Steps_of_a_start_are_told()
    {
        K7.ServerAPI.LoginLogic.TrackGameStartAndFlush("show_login_panel", true);
        var (name, properties) = told.Events[0];
        Assert.Equal("game_start show_login_panel", $"{name} {properties["game_start_id"]}");
    }

    private sealed class Services : IAnalytics, IVeloraSdk
    {
        public List<(string Name, IReadOnlyDictionary<string, object?> Properties)> Events { get; } = [];

        public void Track(string eventName, IReadOnlyDictionary<string, object?> properties) => Events.Add((eventName, properties));
        public void Login(string userId) => Events.Add((userId, new Dictionary<string, object?>()));
        public void Logout() { }

        public void OnEventRegister(string type, bool isSuccess) => Events.Add(($"{type} {isSuccess}", new Dictionary<string, object?>()));
        public void OnEventUpdateLevel(int level) => throw new InvalidOperationException("no network");

        public void Init(VeloraConfig config) { }
        public void OnEventPurchase(string productType, string productName, string productId, int productNum, string payChannel, string currency, bool isSuccess, int amount) { }
        public void OnEventCreateGameRole(string roleId) { }
        public void OnEventV3(string eventName, string parameters) { }
    }
}
