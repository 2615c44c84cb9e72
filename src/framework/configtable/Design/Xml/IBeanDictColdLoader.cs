using KXFrameWork.ConfigTable;

namespace KXFrameWork.Interface.IOC;

/// <summary>Loads all rows, by the full name of their type and by key.</summary>
public interface IBeanDictColdLoader
{
    /// <param name="values">Emptied first.</param>
    /// <param name="onProgress">Gets each file, and how far it is from 0 to 1.</param>
    void LoadAll(Dictionary<string, Dictionary<string, BaseBean>> values, Action<string, float>? onProgress);
}
