/*
 * Sends the "msg" parameter as a text and keeps the text of the reply in a field, from which
 * GetResponseData builds the result.
 */
namespace KXFrameWork.Scut;

/// <summary>Says a text and gets one back.</summary>
public abstract class EchoAction(int actionId) : GameAction(actionId)
{
    private string msg = "";

    protected override void SendParameter(NetWriter writer, ActionParam? actionParam) => writer.writeString("msg", actionParam?.Get<string>("msg"));
    protected override void DecodePackage(NetReader reader) => msg = reader.readString();
    protected override Dictionary<object, object?> GetResponseData() => new() { ["msg"] = msg };
}
