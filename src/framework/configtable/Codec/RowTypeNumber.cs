namespace KXFrameWork.ConfigTable;

/// <summary>A small number for each row type that somebody reads, the same for the whole run.</summary>
internal static class RowTypeNumber<T> where T : BaseBean
{
    public static readonly int Value = SeqHelper<BaseBean>.NextSeq;
}
