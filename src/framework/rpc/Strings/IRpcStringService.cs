namespace KXFrameWork.Interface.IOC;

/// <summary>The texts that calls name by numbers. Servers hand the numbers out.</summary>
public interface IRpcStringService : ISolo
{
    /// <summary>Downloads the texts in the background, unless the highest number is this one.</summary>
    void Download(string reason, int maxId, bool force);

    void Load(string yaml);
    void LoadPB(byte[] pb);

    /// <summary>-1 while there are no texts.</summary>
    int MaxId { get; }
}
