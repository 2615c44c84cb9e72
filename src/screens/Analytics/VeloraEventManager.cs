namespace QinglanValley;

/// <summary>Reports to the video platform. Without its service nothing happens; a report that fails is logged and disturbs nobody.</summary>
public sealed class VeloraEventManager : KXSingleton<VeloraEventManager>
{
    private const string Currency = "¥";

    /// <summary>What the platform knows this game by.</summary>
    public string AppId { get; set; } = "318204";

    public void Init(string channel) => Report("VeloraEventManager初始化失败：", sdk => sdk.Init(new(AppId, channel)));

    public void Register(string type, bool isSuccess) => Report("RegisterEvent失败：", sdk => sdk.OnEventRegister(type, isSuccess));

    public void Purchase(string productType, string productName, string productId, int productNum, string payChannel, bool isSuccess, int amount) => Report(
        "PurchaseEvent失败：", sdk => sdk.OnEventPurchase(productType, productName, productId, productNum, payChannel, Currency, isSuccess, amount));

    public void CreateRole(string roleId) => Report("CreateRoleEvent失败：", sdk => sdk.OnEventCreateGameRole(roleId));

    public void LevelUp(int level) => Report("LevelUpEvent失败：", sdk => sdk.OnEventUpdateLevel(level));

    public void CustomEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) =>
        Report($"自定义事件{eventName}提交失败：", sdk => sdk.OnEventV3(eventName, KXJsonFacade.ToJson(parameters) ?? "{}"));

    private static void Report(string failure, Action<IVeloraSdk> report)
    {
        if (Solo<IVeloraSdk>.One is not { } sdk)
            return;
        try
        {
            report(sdk);
        }
        catch (Exception e)
        {
            EngineConsole.Error(failure + e);
        }
    }
}
