namespace KXFrameWork.Net;

public interface IHasSegRecord
{
    /// <summary>As long as there is room for.</summary>
    SegRecord[] SegRecords { get; }

    int SegRecordLen { get; }
}
