/*
 * Sends the given keys and values as texts and ignores what a reply contains.
 */
namespace KXFrameWork.Scut;

/// <summary>Says anything and expects nothing.</summary>
public sealed class Action44() : GameAction(44)
{
    protected override void SendParameter(NetWriter writer, ActionParam? actionParam)
    {
        // The invariant culture keeps 1.5 as "1.5" in any locale; without parameters nothing is
        // added.
        foreach (var (key, value) in actionParam?.ToArray() ?? [])
            writer.writeString(key, Convert.ToString(value, System.Globalization.CultureInfo.InvariantCulture));
    }

    protected override void DecodePackage(NetReader reader) { }
    protected override Dictionary<object, object?> GetResponseData() => [];
}
