namespace KXFrameWork.Net;

public interface IHasSegRemoveRecord
{
    /// <summary>As long as there is room for.</summary>
    SegRemoveRecord[] SegRemoveRecords { get; }

    int SegRemoveRecordLen { get; }
}
