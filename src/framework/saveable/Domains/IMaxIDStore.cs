namespace KXFrameWork.SPojo;

/// <summary>A root that keeps the highest ids with the data, so that they are never given out again.</summary>
public interface IMaxIDStore
{
    SaveableNumberDictionary<int>? MaxIDDictSharedByAllSPojoRoot { get; }
}
