using NLog.Targets;
using NLog.Targets.Wrappers;

namespace KXFrameWork.Common;

/// <summary>Hands lines to a thread that writes them to the target within, which is a <see cref="BackgroundRunTarget"/>.</summary>
[Target(TypeName, IsWrapper = true)]
internal sealed class BackgroundTarget : AsyncTargetWrapper
{
    public const string TypeName = "Background";

    protected override void InitializeTarget()
    {
        base.InitializeTarget();
        AsyncTargetWrapperConfig.CountTimer(1);
    }

    protected override void CloseTarget()
    {
        base.CloseTarget();
        AsyncTargetWrapperConfig.CountTimer(-1);
    }
}
