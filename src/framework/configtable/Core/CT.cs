namespace KXFrameWork.ConfigTable;

public static class CT
{
    private static bool enableSubBeanIndex;

    public static CTContext Context => ConfigTable.Context;

    /// <summary>Rows within rows are found by their keys, too. Counts when it is set before the first use of the tables.</summary>
    public static bool EnableSubBeanIndex
    {
        get => enableSubBeanIndex;
        set
        {
            enableSubBeanIndex = value;
            LoadContext.GlobalEnableIndex |= value;
        }
    }
}
