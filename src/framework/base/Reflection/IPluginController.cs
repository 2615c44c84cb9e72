namespace MLib;

/// <summary>What a plug-in does when it comes and goes. Each call gets an object of its own.</summary>
public interface IPluginController
{
    void OnLoad(
        bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder, string plugInFolder, string configJson);

    void OnUnload(bool newVerLoaded, string reason);
    void OnLoadInMainDomain(bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder);
}
