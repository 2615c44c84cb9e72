namespace Engine;

/// <summary>A file that assets are made of, and those that were. It makes each kind once, as long as somebody has it.</summary>
internal sealed class AssetFile(string key, Func<UnmanagedMemory> read)
{
    private static readonly Lock settling = new();
    private readonly Dictionary<Type, Kept> made = [];
    private readonly string extension = Path.GetExtension(key);
    private readonly Queue<Asset> unsettled = [];
    private readonly Action<Asset>? settle;

    public AssetFile(string key, byte[] bytes) : this(key, () => UnmanagedMemory.Of(bytes)) { }

    /// <summary><paramref name="settle"/> gives a new asset what authors set on it.</summary>
    public AssetFile(string key, Func<UnmanagedMemory> read, Action<Asset>? settle) : this(key, read) => this.settle = settle;

    public string Key { get; } = key;

    /// <summary>Whoever asks knows what it is.</summary>
    public bool HasAnyExtension { get; init; }

    /// <summary>The whole file, read anew each time. Whoever asks gives the memory back.</summary>
    public UnmanagedMemory Read() => read();

    /// <summary>The whole file, for those who keep it.</summary>
    public byte[] Bytes
    {
        get
        {
            using var file = read();
            return file.Bytes.ToArray();
        }
    }

    /// <summary>The file as another kind of asset: a sprite takes the texture of its own picture this way.</summary>
    public T As<T>() where T : Asset =>
        (T?)As(typeof(T)) ?? throw new InvalidDataException($"{Key} can't be read as {typeof(T).Name}");

    public Asset? As(Type type)
    {
        if (KindFor(type) is not { } kind)
            return null;
        var isNested = Monitor.IsEntered(made);
        Asset? asset;
        lock (made)
        {
            asset = made.GetValueOrDefault(kind.Type)?.Ask() as Asset;
            if (asset is null)
            {
                asset = kind.Read(this);
                asset.Key = Key;
                asset.Name = Path.GetFileNameWithoutExtension(Key);
                made[kind.Type] = new(asset);
                if (settle is not null)
                    unsettled.Enqueue(asset);
            }
        }
        if (settle is not null && !isNested)
            Settle(settle);
        return asset;
    }

    /// <summary>Null when it would have to be made.</summary>
    public Asset? IfRead(Type type)
    {
        if (KindFor(type) is not { } kind)
            return null;
        lock (made)
            return made.GetValueOrDefault(kind.Type)?.Ask() as Asset;
    }

    /// <inheritdoc cref="Kept.Loosen"/>
    public void Loosen(int spared)
    {
        lock (made)
        {
            foreach (var kept in made.Values)
                kept.Loosen(spared);
        }
    }

    /// <summary>How many of them nobody had any more.</summary>
    public int Tighten()
    {
        lock (made)
        {
            var gone = 0;
            foreach (var (type, kept) in made)
            {
                if (kept.Tighten())
                    continue;
                made.Remove(type);
                gone++;
            }
            return gone;
        }
    }

    public void Destroy()
    {
        lock (made)
        {
            foreach (var kept in made.Values)
            {
                if (kept.Ask() is { } asset)
                    asset.Destroyed = true;
            }
        }
    }

    private (Type Type, Func<AssetFile, Asset> Read)? KindFor(Type type) =>
        AssetKinds.Find(extension, type) ?? (HasAnyExtension ? AssetKinds.Find(type) : null);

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
}
