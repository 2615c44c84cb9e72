namespace KXFrameWork.Common;

/// <summary>From now on a service that is missing is an error; before, libraries ask for what may come later.</summary>
[KXInitOnBoot(127), KXExcludeFromScan]
public static class ContainerExceptionWakeup
{
    public static void Do() => OnPlayInvoker.DoIfPlayAndRegister(static () => Container.HideResolveException = false);
}
