namespace KXFrameWork.ConfigTable;

/// <summary>A row, or where it lies among those of its type.</summary>
internal struct LazyBeanStruct
{
    /// <summary>Null until somebody asks for it.</summary>
    public BaseBean? Bean;

    public int Start;
    public int Size;
}
