namespace KXFrameWork.ConfigTable;

/// <summary>A design project on a device: sources come from a tool, and the tables that are made take effect at once.</summary>
public sealed class BeanDictContextInDevice : SimpleBeanDictContext
{
    public static readonly IBeanDictContext Instance = new BeanDictContextInDevice();

    private BeanDictContextInDevice()
        : base(CT.Context, PlatformAware.InTemp("FakeConfigTableSrc"), PlatformAware.TempFolder!,
            (ConfigTableHost.ManualHotPatchFolder ?? throw new Exception("程序编写错误：没有设置[ManualHotPatchFolder]"))(),
            "", nocreate: false) => EnableSubBeanIndex = CT.EnableSubBeanIndex;
}
