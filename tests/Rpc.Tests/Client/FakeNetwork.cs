using KXFrameWork.Rpc.Impl;

namespace Rpc.Tests.Client;

internal sealed class FakeNetwork : ClientAdapter.IRpcClientSimpleFactory
{
    public List<FakeLink> Links { get; } = [];
    public FakeLink Link => Links[^1];

    /// <summary>Counts the calls that arrived.</summary>
    public SemaphoreSlim Calls { get; } = new(0);

    public Func<FakeLink, Task<(bool Ok, string? Error)>> OnConnect { get; set; } = static _ => Task.FromResult((true, (string?)null));

    public string Protocol => "fake";
    public string? ParseUrl(object? arg) => arg as string;

    public ClientAdapter.IRpcClientSimple Create(string key, IRpcService service, object? arg)
    {
        Links.Add(new(key, arg, this));
        return Link;
    }

    public void Refuse() => OnConnect = static _ => Task.FromResult((false, (string?)"refused"));

    /// <summary>The next call that arrives.</summary>
    public async Task<FakeLink.Sent> NextCall()
    {
        Assert.True(await Calls.WaitAsync(TimeSpan.FromSeconds(30)), "no call came");
        return Link.Next();
    }
}
