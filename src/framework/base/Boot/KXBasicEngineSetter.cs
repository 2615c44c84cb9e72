using System.Runtime.CompilerServices;

namespace KXFrameWork.Common;

/// <summary>The engine's side calls this first of all, so that the banner can say how the code was compiled.</summary>
public static class KXBasicEngineSetter
{
    public static void Touch()
    {
        AheadOfTimeHolder.Enabled ??= !RuntimeFeature.IsDynamicCodeCompiled;
        KXBasic.Touch();
    }
}
