namespace Serialization.Tests.Facade;

/// <summary>The booster of this process. It has no accessors; a test says what its warm-up does.</summary>
internal sealed class TestBooster : IDefaultProtobufBooster
{
    public static readonly TestBooster One = new();

    public Action OnWarmUp { get; set; } = static () => { };

    public string Usage => "";

    private TestBooster() => Solo<IDefaultProtobufBooster>.Bind(this);

    public void Do(Booster booster) { }
    public void ResetUsage() { }
    public void ResetPoolBuffer() { }

    public void WarmUp(bool trace, out float t1, out float t2)
    {
        t1 = t2 = 0;
        OnWarmUp();
    }
}
