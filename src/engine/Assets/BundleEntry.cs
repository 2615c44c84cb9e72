namespace Engine;

/// <summary>One key of a bundle, and what was made of it.</summary>
internal sealed class BundleEntry
{
    private readonly Bundle bundle;
    private readonly BundleTable.Entry? packed;
    private readonly AssetFile? file;
    private readonly EngineObject? given;
    private Kept? kept;
    private ContentReader? ahead;
    private byte[]? settings;
    private bool broken;

    public BundleEntry(Bundle bundle, BundleTable.Entry packed)
    {
        (this.bundle, this.packed, Key, Kind) = (bundle, packed, packed.Key, packed.Kind);
        if (Kind == EntryKind.File)
            file = new(Key, ReadFile, packed.SettingsLength > 0 ? Settle : null);
    }

    public BundleEntry(Bundle bundle, string key, EngineObject given)
    {
        (this.bundle, this.given, Key) = (bundle, given, key);
        Kind = given is SceneObject ? EntryKind.Template : EntryKind.Asset;
    }

    /// <summary>A plain file beside the bundles.</summary>
    public BundleEntry(Bundle bundle, string key, string path)
    {
        (this.bundle, Key, Kind) = (bundle, key, EntryKind.File);
        file = new(key, () => UnmanagedMemory.Read(path), static asset =>
        {
            // Nobody could say how large it is to be.
            if (asset is Sprite sprite)
                sprite.PixelsPerUnit = 1;
        })
        {
            HasAnyExtension = true,
        };
    }

    public string Key { get; }
    public EntryKind Kind { get; }

    /// <summary>Files may be asked for on any thread, everything else on the world's.</summary>
    public object? Get(Type type)
    {
        if (broken || Kind == EntryKind.Scene)
            return null;
        try
        {
            if (file is not null)
                return file.As(type);
            var made = given ?? kept?.Ask() ?? (Kind == EntryKind.Asset ? Reader().ReadAsset(Begin) : Reader().ReadObjects(roots => Begin(roots[0]))[0]);
            return type.IsInstanceOfType(made) ? made : made is SceneObject template ? PartOf(template, type) : null;
        }
        catch (Exception e)
        {
            (broken, kept) = (true, null);
            EngineConsole.Write(LineKind.Exception, $"{Key} in {bundle.Name} is unreadable: {e.Message}", e.StackTrace);
            return null;
        }

        void Begin(EngineObject asset)
        {
            kept = new(asset);
            asset.Name = Path.GetFileNameWithoutExtension(Key);
            if (asset is Asset { } own)
                own.Key = Key;
        }
    }

    /// <summary>The picture, sound or the like that <see cref="Get"/> gives without reading anything.</summary>
    public Asset? IfRead(Type type) => file?.IfRead(type);

    public bool MayBe(Type type) => Kind switch
    {
        EntryKind.File => AssetKinds.Find(Path.GetExtension(Key), type) is not null,
        EntryKind.Asset => type.IsAssignableTo(typeof(Asset)) || type.IsAssignableFrom(typeof(Asset)),
        EntryKind.Template => type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)),
        _ => false,
    };

    /// <summary>Opens a scene's data; its objects are made when the result is called.</summary>
    public Func<List<SceneObject>> OpenScene()
    {
        var reader = Reader();
        return () => reader.ReadObjects();
    }

    /// <summary>Reads what can be read on another thread, and tells which other assets will be needed.</summary>
    public IEnumerable<(string Key, Type Type)> Prepare()
    {
        if (file is not null || given is not null || kept?.Ask() is not null || broken)
            return [];
        // The world's thread may take it meanwhile.
        var reader = ahead;
        if (reader is null)
        {
            reader = new(Key, Read()) { Find = Find };
            reader.WarmUp();
            ahead = reader;
        }
        return from link in reader.Links
               where link.Type is not null
               select (link.Key, link.Type);
    }

    /// <inheritdoc cref="Kept.Loosen"/>
    public void Loosen(int spared)
    {
        kept?.Loosen(spared);
        file?.Loosen(spared);
    }

    /// <summary>How many things nobody had any more.</summary>
    public int Tighten()
    {
        if (kept is null || kept.Tighten())
            return file?.Tighten() ?? 0;
        kept = null;
        return 1;
    }

    public void Forget(bool destroy)
    {
        var made = given ?? kept?.Ask();
        if (destroy && made is SceneObject template)
            template.DestroyNow();
        else if (destroy && made is not null)
            made.Destroyed = true;
        if (destroy)
            file?.Destroy();
    }

    private ContentReader Reader()
    {
        var reader = ahead ?? new ContentReader(Key, Read()) { Find = Find };
        ahead = null;
        return reader;
    }

    /// <summary>Gives the asset its settings. They were read with the file, unless its kind needs nothing of it.</summary>
    private void Settle(Asset asset)
    {
        if (settings is null)
            ReadFile().Dispose();
        new ContentReader(Key, settings!) { Find = Find }.ReadSettings(asset);
    }

    private UnmanagedMemory ReadFile()
    {
        var before = bundle.Read(packed!.Offset, packed.SettingsLength);
        var memory = bundle.ReadFile(packed.Offset + before.Length, packed.Length - before.Length);
        Check(BundleTable.Sum(memory.Bytes, BundleTable.Sum(before)));
        settings = before;
        return memory;
    }

    private byte[] Read()
    {
        var bytes = bundle.Read(packed!.Offset, packed.Length);
        Check(BundleTable.Sum(bytes));
        return bytes;
    }

    private void Check(uint sum)
    {
        if (sum != packed!.Checksum)
            throw new InvalidDataException("its data is damaged");
    }

    private object? Find(string key, Type type) =>
        (bundle.Home is { Source: not null } ? null : bundle.Get(key, type)) ?? bundle.Home?.Get(key, type, Key);

    private static Component? PartOf(SceneObject template, Type type)
    {
        for (var i = 0; i < template.Components.Count; i++)
        {
            if (type.IsInstanceOfType(template.Components[i]))
                return template.Components[i];
        }
        return null;
    }
}
