namespace KXFrameWork.Rpc.Sample.Client;

/// <summary>Makes clients of the services in this process.</summary>
public static class KXRpcFakeFacade
{
    /// <summary>Lets a third of all calls and connects fail, to see what the program makes of that.</summary>
    public static bool EnumError { get; set; }

    public static IRpcClient Create() => Create(new DummyRpcClientContext(smart: true));

    /// <summary>The client isn't connected yet.</summary>
    public static IRpcClient Create(IRpcClientContext context) => KXRpcFacade.Create(context, ClientSimpleFactory.Instance, null);
}
