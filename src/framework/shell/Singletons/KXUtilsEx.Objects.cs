namespace KXFrameWork.Common;

public static partial class KXUtilsEx
{
    private static int sceneObjects = 1;

    /// <summary>A new component on an object of its own, which outlives the scenes.</summary>
    public static T CreateAlwayMB<T>() where T : Engine.Component, new() =>
        CreateAlwayMB<T>($"{typeof(T)}#{Interlocked.Increment(ref sceneObjects)}");

    /// <inheritdoc cref="CreateAlwayMB{T}()"/>
    public static T CreateAlwayMB<T>(string name) where T : Engine.Component, new()
    {
        var home = new SceneObject(name);
        World.Current.Scenes.Keep(home);
        return home.Add<T>();
    }

    /// <summary>The bundles that are open.</summary>
    public static string DumpAllLoadedABs(IKXLogger? logger)
    {
        var open = World.Current.Assets.Open;
        var text = $"当前AB包{open.Count}个: {string.Join(",", open.Select(bundle => bundle.Name))}";
        logger?.Info(text);
        return text;
    }
}
