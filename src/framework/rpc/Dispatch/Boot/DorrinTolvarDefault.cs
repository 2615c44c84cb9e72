using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>Makes libraries known to the default context, for services and for types by name.</summary>
public static class DorrinTolvarDefault
{
    public static void AddAssemblies(string reason, params Assembly?[] asms)
    {
        DorrinContext.Default.AddAssemblies(reason, asms);
        TolvarContext.Default.AddAssemblies(reason, asms);
    }

    public static void AddTypes(params Type[] types)
    {
        foreach (var type in types)
        {
            DorrinContext.Default.Register(type);
            TolvarContext.Default.ScanType(type);
        }
    }
}
