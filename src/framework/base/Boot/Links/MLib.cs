namespace KXFrameWork.Dynamic;

/// <summary>The base library.</summary>
public sealed class MLib : AbsDynamicLinkLibrary<MLib>
{
    public static void Link()
    {
        if (Linked("MLib"))
            return;
        if (HighResolutionTimerDefaultConfig.Enable)
            Solo<IHighResolutionTimerFac, HighResolutionTimerFacDefault>.Bind();
        OrderedManualBootLoader.Add<GTimerHighResolutionImpl>(
            1024, nameof(GTimerHighResolutionImpl),
            GTimerHighResolutionImpl.Enable_Register, GTimerHighResolutionImpl.Register);
        OrderedManualBootLoader.Add(typeof(SoloDumper), 9999, nameof(SoloDumper), SoloDumper.Enable_Do, SoloDumper.Do);
        OrderedManualBootLoader.Add(
            typeof(ContanierDumper), 9999, nameof(ContanierDumper), ContanierDumper.Enable_Do, ContanierDumper.Do);
    }
}
