namespace Engine;

/// <summary>A file that assets are made of, and those that were. It makes each kind once.</summary>
public sealed class AssetFile(string key, Func<byte[]> read)
{
    private readonly Dictionary<Type, Asset> made = [];
    private readonly Action<Asset>? settle;

    public AssetFile(string key, byte[] bytes) : this(key, () => bytes) { }

    /// <summary><paramref name="settle"/> gives a new asset what authors set on it.</summary>
    internal AssetFile(string key, Func<byte[]> read, Action<Asset>? settle) : this(key, read) => this.settle = settle;

    public string Key { get; } = key;

    /// <summary>The whole file, read anew each time.</summary>
    public byte[] Bytes => read();

    /// <summary>The file as another kind of asset: a sprite takes the texture of its own picture this way.</summary>
    public T As<T>() where T : Asset =>
        (T?)As(typeof(T)) ?? throw new InvalidDataException($"{Key} can't be read as {typeof(T).Name}");

    internal Asset? As(Type type)
    {
        if (AssetKinds.Find(Path.GetExtension(Key), type) is not { } kind)
            return null;
        lock (made)
        {
            if (made.TryGetValue(kind.Type, out var known))
                return known;
            var asset = kind.Read(this);
            asset.Key = Key;
            asset.Name = Path.GetFileNameWithoutExtension(Key);
            settle?.Invoke(asset);
            made.Add(kind.Type, asset);
            return asset;
        }
    }

    internal void Destroy()
    {
        lock (made)
        {
            foreach (var asset in made.Values)
                asset.Destroyed = true;
        }
    }
}
