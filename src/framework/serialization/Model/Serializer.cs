namespace KXProtoBuf;

/// <summary>Writes, reads and copies objects with the default model.</summary>
public static class Serializer
{
    /// <summary>The field that a value has which stands alone without being a message, such as a list.</summary>
    internal const int ListItemTag = 1;

    private static readonly object syncObj = new();

    /// <summary>Writes nothing for null.</summary>
    public static void Serialize<T>(Stream destination, T instance)
    {
        if (instance is null)
            return;
        using (new CallLock())
            RuntimeTypeModel.Default.Serialize(destination, instance);
    }

    public static T? Deserialize<T>(Stream source) => NonGeneric.Deserialize(typeof(T), source) switch
    {
        null => default,
        T value => value,
        var other => throw new Exception($"无法将类型[{other.GetType().GetSourceName()}]转换为[{typeof(T).GetSourceName()}]"),
    };

    public static T? DeepClone<T>(T? instance)
    {
        using (new CallLock())
            return (T?)RuntimeTypeModel.Default.DeepClone(instance);
    }

    /// <summary>Copies the object only to find out whether that works.</summary>
    public static void SafeDeepClone<T>(T obj, IKXLogger logger)
    {
        try
        {
            DeepClone(obj);
        }
        catch (Exception e)
        {
            logger.Error(e, "DeepClone异常[{0}]", (obj?.GetType() ?? typeof(T)).GetSourceName());
        }
    }

    public static class NonGeneric
    {
        public static object? Deserialize(Type type, Stream source)
        {
            using (new CallLock())
                return RuntimeTypeModel.Default.Deserialize(source, null, type);
        }
    }

    /// <summary>Lets one call in at a time while <see cref="RunStatus.FullLock"/> is on.</summary>
    private readonly ref struct CallLock
    {
        private readonly bool isTaken;

        public CallLock()
        {
            if (RuntimeTypeModel.Default.RunStatus.FullLock)
                Monitor.Enter(syncObj, ref isTaken);
        }

        public void Dispose()
        {
            if (isTaken)
                Monitor.Exit(syncObj);
        }
    }
}
