using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Scut;

/// <summary>Links the action protocol.</summary>
public sealed class ScutClient : AbsDynamicLinkLibrary<ScutClient>
{
    public const string ScutVer = "0513_CallEx附加对象";

    public static void Link()
    {
        if (Linked(nameof(ScutClient)))
            return;
        // The server names the types of what it says.
        DorrinContext.Default.AddAssemblies(nameof(ScutClient), typeof(ServerCall).Assembly);
        OrderedManualBootLoader.Add(
            typeof(ActionClientBooter), 1054, nameof(ActionClientBooter), ActionClientBooter.Enable_IceBind, ActionClientBooter.IceBind);
    }
}
