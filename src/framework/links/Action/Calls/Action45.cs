/*
 * Sends one empty text and checks that the reply begins with two empty ones.
 */
namespace KXFrameWork.Scut;

/// <summary>Empty texts come back empty.</summary>
public sealed class Action45() : GameAction(45)
{
    protected override void SendParameter(NetWriter writer, ActionParam? actionParam) => writer.writeString("strkey", "");

    /// <summary>
    /// Joining tests both at once: "" + "a" is not empty and fails.
    /// </summary>
    protected override void DecodePackage(NetReader reader) =>
        Mini.ThrowIfFalse(reader.TryReadString(out var one) && reader.TryReadString(out var two) && one + two == "", "MW编程错误");

    protected override Dictionary<object, object?> GetResponseData() => [];
}
