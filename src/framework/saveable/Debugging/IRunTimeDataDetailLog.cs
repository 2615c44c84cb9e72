namespace KXFrameWork.SPojo.TestCase;

/// <summary>Writes down all that is loaded and submitted.</summary>
public interface IRunTimeDataDetailLog : ISolo
{
    /// <param name="enabled">False only says where the files would be.</param>
    void Init(string path, bool enabled);
}
