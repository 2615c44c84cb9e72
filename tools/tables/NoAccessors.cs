using KXProtoBuf;

namespace Tables;

/// <summary>The few messages that the tool writes do without generated accessors.</summary>
internal sealed class NoAccessors : IDefaultProtobufBooster
{
    public string Usage => "";

    public void Do(Booster booster) { }
    public void ResetUsage() { }
    public void ResetPoolBuffer() { }
    public void WarmUp(bool trace, out float t1, out float t2) => t1 = t2 = 0;
}
