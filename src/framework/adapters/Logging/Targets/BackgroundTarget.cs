using NLog.Targets;
using NLog.Targets.Wrappers;

namespace KXFrameWork.Common;

/// <summary>Hands lines to a thread that writes them to the target within, which is a <see cref="BackgroundRunTarget"/>.</summary>
[Target(TypeName, IsWrapper = true)]
internal sealed class BackgroundTarget : AsyncTargetWrapper
{
    public const string TypeName = "Background";

    /// <summary>By default the package throws lines away that come faster than they can be written.</summary>
    public BackgroundTarget() => OverflowAction = AsyncTargetWrapperOverflowAction.Grow;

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
