namespace KXFrameWork.Common;

/// <summary>A batch that waits for being sent.</summary>
internal sealed class PutLogsRequestEx(PutLogsRequest value, int seqId)
{
    private const int MostRecords = 4095;
    private const int MostCharacters = 1 << 20;

    private int characters;

    public PutLogsRequest Value => value;
    public int SeqId => seqId;

    /// <summary>How often it was tried.</summary>
    public int PostCount { get; set; }

    /// <summary>On its way: takes no more records.</summary>
    public bool Sending { get; set; }

    public int Count => value.LogItems.Count;
    public bool TakesMore => !Sending && Count < MostRecords && characters < MostCharacters;

    public void Add(CloudLogRecord record, int length)
    {
        value.LogItems.Add(record);
        characters += length;
    }
}
