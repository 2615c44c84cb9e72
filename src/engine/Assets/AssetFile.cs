namespace Engine;

/// <summary>A file that assets are made of, and those that were. It makes each kind once.</summary>
internal sealed class AssetFile(string key, Func<byte[]> read)
{
    private static readonly Lock settling = new();
    private readonly Dictionary<Type, Asset> made = [];
    private readonly Queue<Asset> unsettled = [];
    private readonly Action<Asset>? settle;

    public AssetFile(string key, byte[] bytes) : this(key, () => bytes) { }

    /// <summary><paramref name="settle"/> gives a new asset what authors set on it.</summary>
    public AssetFile(string key, Func<byte[]> read, Action<Asset>? settle) : this(key, read) => this.settle = settle;

    public string Key { get; } = key;

    /// <summary>The whole file, read anew each time.</summary>
    public byte[] Bytes => read();

    /// <summary>The file as another kind of asset: a sprite takes the texture of its own picture this way.</summary>
    public T As<T>() where T : Asset =>
        (T?)As(typeof(T)) ?? throw new InvalidDataException($"{Key} can't be read as {typeof(T).Name}");

    public Asset? As(Type type)
    {
        if (AssetKinds.Find(Path.GetExtension(Key), type) is not { } kind)
            return null;
        var isNested = Monitor.IsEntered(made);
        Asset? asset;
        lock (made)
        {
            if (!made.TryGetValue(kind.Type, out asset))
            {
                asset = kind.Read(this);
                asset.Key = Key;
                asset.Name = Path.GetFileNameWithoutExtension(Key);
                made.Add(kind.Type, asset);
                unsettled.Enqueue(asset);
            }
        }
        if (settle is not null && !isNested)
            Settle(settle);
        return asset;
    }

    // Fonts may name each other: nobody waits for one file while holding another, and a circle finds what is there already.
    private void Settle(Action<Asset> settle)
    {
        lock (settling)
        {
            while (true)
            {
                Asset? next;
                lock (made)
                {
                    if (!unsettled.TryDequeue(out next))
                        return;
                }
                settle(next);
            }
        }
    }

    public void Destroy()
    {
        lock (made)
        {
            foreach (var asset in made.Values)
                asset.Destroyed = true;
        }
    }
}
