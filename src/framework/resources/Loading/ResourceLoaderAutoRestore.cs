namespace Corvane.ResourceManager;

/// <summary>For editors: until it is disposed of, assets come from their bundles, or from where they are authored.</summary>
public class ResourceLoaderAutoRestore : IDisposable
{
    private readonly bool before = ResourceLoaderConfig.LoadFromABAlways;

    public ResourceLoaderAutoRestore(bool loadFromABAlways)
    {
        Mini.ThrowIfTrue(PlayStatusHelper.Playing && before, "配置错误：force_load_from_streamingassets&Play下，不可以使用ResourceLoaderAutoRestore");
        ResourceLoaderConfig.LoadFromABAlways = loadFromABAlways;
    }

    public void Dispose()
    {
        ResourceLoaderConfig.LoadFromABAlways = before;
        GC.SuppressFinalize(this);
    }
}
