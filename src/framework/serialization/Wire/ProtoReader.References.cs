namespace KXProtoBuf;

// Objects that are meant several times.
public sealed partial class ProtoReader
{
    private const int Nothing = -1;

    private NetCache? netCache;
    private object? rootObject;
    private int trapped;

    public NetCache NetCache
    {
        get
        {
            if (netCache is null)
            {
                netCache = new();
                netCache.Add(rootObject);
            }
            return netCache;
        }
    }

    /// <summary>What the message is read into, if there is something already.</summary>
    public void SetRootObject(object? value)
    {
        if (value is not null)
            (rootObject, trapped) = (value, Nothing);
    }

    /// <summary>The next object that is made gets this number, so that its own members can mean it.</summary>
    public void TrapNextObject(int number) => trapped = number;

    /// <summary>An object was made, and its members follow.</summary>
    public static void NoteObject(object value, ProtoReader reader)
    {
        if (reader.trapped == Nothing)
            return;
        if (reader.trapped == 0)
            reader.rootObject = value;
        else
            reader.NetCache[reader.trapped] = value;
        reader.trapped = Nothing;
    }

    private void OpenReferences() => (netCache, rootObject, trapped) = (null, null, 0);
}
