namespace QinglanValley;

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
