using KXFrameWork.ConfigTable;

namespace KXFrameWork.Interface.IOC;

/// <summary>Brings what changed on the design side into tables that are in use.</summary>
public interface IBeanDictWarmUpdater
{
    /// <inheritdoc cref="IBeanDictColdLoader.LoadAll"/>
    void UpdateChanged(Dictionary<Type, Dictionary<string, BaseBean>> values, Action<string, float>? onProgress);

    /// <summary>Makes the next update bring everything.</summary>
    IBeanDictWarmUpdater Reset();
}
