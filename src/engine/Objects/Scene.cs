namespace Engine;

/// <summary>A set of objects that come and go together.</summary>
public sealed class Scene
{
    /// <summary>The extension of scene files, the last part of a scene's key.</summary>
    public const string Extension = ".scene";

    internal readonly List<Transform> RootList = [];

    internal Scene(World world, string name, string key)
    {
        World = world;
        Name = name;
        Key = key;
    }

    public World World { get; }

    /// <summary>The short name, "BattleScene".</summary>
    public string Name { get; }

    /// <summary>The asset key that it was loaded from; empty for a scene made by code.</summary>
    public string Key { get; }

    public bool IsLoaded { get; internal set; } = true;

    public IReadOnlyList<Transform> Roots => RootList;

    public override string ToString() => Name;
}
