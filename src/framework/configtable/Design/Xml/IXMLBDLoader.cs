using KXFrameWork.ConfigTable;

namespace KXFrameWork.Interface.IOC;

public interface IXMLBDLoader : IBeanDictColdLoader, IXMLFileList;

public interface IXMLBDUpdater : IBeanDictWarmUpdater, IXMLFileList;

/// <summary>Loads all rows, by the full name of their type and by key.</summary>
public interface IBeanDictColdLoader
{
    /// <param name="values">Emptied first.</param>
    /// <param name="onProgress">Gets each file, and how far it is from 0 to 1.</param>
    void LoadAll(Dictionary<string, Dictionary<string, BaseBean>> values, Action<string, float>? onProgress);
}

/// <summary>Brings what changed on the design side into tables that are in use.</summary>
public interface IBeanDictWarmUpdater
{
    /// <inheritdoc cref="IBeanDictColdLoader.LoadAll"/>
    void UpdateChanged(Dictionary<Type, Dictionary<string, BaseBean>> values, Action<string, float>? onProgress);

    /// <summary>Makes the next update bring everything.</summary>
    IBeanDictWarmUpdater Reset();
}

public interface IXMLFileList
{
    string[] XmlFiles { get; }

    /// <summary>Where the list comes from, for reports.</summary>
    string XmlFilesSource { get; }
}
