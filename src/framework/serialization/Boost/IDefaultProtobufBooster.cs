namespace KXFrameWork.Interface.IOC;

/// <summary>Generated accessors for the types of a model.</summary>
public interface IDefaultProtobufBooster : ISolo
{
    /// <summary>Registers them all.</summary>
    void Do(KXProtoBuf.Booster booster);

    void ResetUsage();

    /// <summary>Lets idle boxes go; the counts stay.</summary>
    void ResetPoolBuffer();

    /// <summary>A line about what the accessors did.</summary>
    string Usage { get; }

    /// <summary>Writes and reads a sample of each type, twice.</summary>
    /// <param name="t1">Seconds of the first time.</param>
    /// <param name="t2">Seconds of the second time.</param>
    void WarmUp(bool trace, out float t1, out float t2);
}
