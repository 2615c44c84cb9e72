/*
 * Keeps a copy of server data and logs how it changes. TestSkyPojo logs in, and ProcessLogIn
 * builds the domain from the reply and registers the handlers; from then on UpdateFromSvr applies
 * the server's diffs, which set off those handlers. Move, Kill and Eat call server methods and log
 * the reply, while changes to the data come by way of the diffs.
 */
using KXFrameWork.SPojo;
using KXFrameWork.SPojo.TestCase;

namespace KXFrameWork.Component.DemoOnly;

/// <summary>Logs in, gets data that the server has too, and tells what the server changes in it.</summary>
public static class SkyPojoDemo
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("SkyDemo");

    /// <summary>
    /// Null until a login succeeds, which is how UpdateFromSvr and Root tell that there is no data
    /// yet.
    /// </summary>
    private static SPojoDomain<MainPojo>? domain;

    public static MainPojo? Root => domain?.Root;

    public static void TestSkyPojo(string url)
    {
        DemoNet.ResetDevOnly(url);
        Call("Merrow", "LogIn", static reply =>
        {
            // The start of the text is the one sign of failure, so it is looked at before the
            // reply is read as data.
            if (reply.StartsWith("Error", StringComparison.Ordinal))
                logger.Error("{0}", "登录失败 " + reply);
            else
                ProcessLogIn(reply);
        });
    }

    // What the server does then, it does to the data.

    public static void Move() => Do("MOVE", "Move", "DoSomeThing", "");
    public static void Kill() => Do("KILL", "Kill", "DoSomeThingAsync", "在更新数据之后收到");
    public static void Eat() => Do("EAT", "Eat", "DoOtherThingAsync", "在更新数据之后收到");

    /// <summary>Changes that come before a login have nowhere to go.</summary>
    public static void UpdateFromSvr(SimpleUpdateInfo sui)
    {
        if (domain is null)
            logger.Warn("还没有登录，忽略服务端的更新");
        else
            domain.DiffUpdate(sui.Diff!);
    }

    public static void ProcessLogIn(string data)
    {
        // A further login replaces the domain, so the handlers have to be registered again on the
        // new root.
        domain = SPojoDomain<MainPojo>.CreateSkyClient(SPojoContextCurrent.I, "NA");
        var root = domain.LoadRoot(data)!;
        root.RegisterChangedEvent("IntValue", static (pojo, attr, value) => Tell(pojo, "." + attr, value));
        root.RegisterChangedEvent(nameof(MainPojo.IntKeyValues), static (pojo, attr, value) =>
        {
            // The property may now hold another dictionary, which has no handler yet.
            Watch((MainPojo)pojo);
            Tell(pojo, "." + attr, value);
        });
        Watch(root);
        logger.Success("登录成功");
    }

    /// <summary>The server may make the dictionary, or another one, later.</summary>
    private static void Watch(MainPojo root)
    {
        // Watch runs at login and after each change of the property, so a dictionary that already
        // has a receiver is left out; otherwise it would get a second handler.
        if (root.Has(nameof(MainPojo.IntKeyValues)) && root.IntKeyValues is { AnyChangedReceiver: false } values)
            values.RegisterChangedEvent(static changed => Tell(changed, "", changed));
    }

    private static void Tell(Saveable pojo, string attr, object? value) => logger.Info("{0}", pojo.SaveNameG + attr + "="
        + (value is AbstractSaveableDictionary<int> values ? values.ToDict().ToJsonN() : value));

    private static void Do(string title, string input, string method, string before)
    {
        logger.Success("{0}", title + "》》》》》");
        Call(input, method, reply => logger.Success("{0}", before + reply));
    }

    private static void Call(string input, string method, Action<string> then) =>
        DemoNet.Instance!.CallEx<string, string>(input, reply => then(reply ?? ""), null, method, -1, true);
}
