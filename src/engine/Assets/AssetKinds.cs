namespace Engine;

/// <summary>
/// What files turn into, by their extension. Every kind of asset has its line here; one file may serve several kinds.
/// Whatever authors can set on the asset besides is applied afterwards, so a reader only has to make it from its bytes.
/// </summary>
internal static class AssetKinds
{
    private static readonly Dictionary<string, List<(Type Type, Func<AssetFile, Asset> Read)>> readers = [];
    private static readonly Dictionary<string, Type> written = [];

    static AssetKinds()
    {
        foreach (var text in (string[])[".txt", ".lua", ".json", ".xml", ".csv", ".yaml", ".htm", ".html", ".bytes"])
            Read(text, file => new TextAsset(file.Bytes));
        foreach (var picture in (string[])[".png", ".jpg", ".jpeg"])
        {
            Read(picture, Texture.Of);
            Read(picture, file => new Sprite(file.As<Texture>()));
        }
        foreach (var font in (string[])[".ttf", ".otf"])
            Read(font, Font.Of);
        Write<Asset>(".asset");
        Write<AnimationClip>(".anim");
        Write<AnimationController>(".controller");
        Write<Timeline>(".playable");
        Write<SkyMaterial>(".mat");
        foreach (var sound in (string[])[".wav", ".ogg", ".mp3"])
            Read(sound, file => AudioClip.Decode(file.Bytes));
    }

    /// <summary>
    /// Files of this extension can be had as a <typeparamref name="T"/>. <paramref name="read"/> runs on any thread and
    /// throws when the file is unreadable.
    /// </summary>
    public static void Read<T>(string extension, Func<AssetFile, T> read) where T : Asset
    {
        if (!readers.TryGetValue(extension, out var list))
            readers.Add(extension, list = []);
        list.Add((typeof(T), read));
    }

    /// <summary>Files of this extension are authored text: the members of a <typeparamref name="T"/>, or of the class that they name.</summary>
    public static void Write<T>(string extension) where T : Asset => written.Add(extension, typeof(T));

    public static Type? Written(string extension) => written.GetValueOrDefault(extension);

    public static bool IsRead(string extension) => readers.ContainsKey(extension);

    /// <summary>The kind that answers a request for <paramref name="type"/>: the first of the extension that is one.</summary>
    public static (Type Type, Func<AssetFile, Asset> Read)? Find(string extension, Type type)
    {
        foreach (var reader in readers.GetValueOrDefault(extension) ?? [])
        {
            if (type.IsAssignableFrom(reader.Type))
                return reader;
        }
        return null;
    }

    /// <summary>A kind for a file that doesn't say what it is.</summary>
    public static (Type Type, Func<AssetFile, Asset> Read)? Find(Type type)
    {
        foreach (var extension in readers.Keys)
        {
            if (Find(extension, type) is { } found)
                return found;
        }
        return null;
    }
}
