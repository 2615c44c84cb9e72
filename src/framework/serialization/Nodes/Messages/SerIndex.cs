using System.Collections.Concurrent;

namespace KXProtoBuf;

/// <summary>Remembers which derived type's node serves an object, and whether any of them has callbacks.</summary>
public sealed class SerIndex(Type forType, IProtoSerializer[] sers)
{
    private readonly ConcurrentDictionary<CallbackType, bool> hasCallbackCache = [];
    private readonly ConcurrentDictionary<Type, IProtoSerializer?> specificSerCache = [];

    public Type ForType { get; } = forType;

    /// <summary>How often the nodes were really searched.</summary>
    public int HasCallBackCount { get; private set; }

    /// <inheritdoc cref="HasCallBackCount"/>
    public int GetSpecificSerCount { get; private set; }

    /// <summary>How often anybody asked.</summary>
    public int HasCallBackCachedCount { get; private set; }

    /// <inheritdoc cref="HasCallBackCachedCount"/>
    public int GetSpecificSerCachedCount { get; private set; }

    public bool HasCallbacksCached(CallbackType callbackType)
    {
        if (!MWPBConfig.EnableCallbacks)
            return false;
        HasCallBackCachedCount++;
        return hasCallbackCache.GetOrAdd(callbackType, HasCallbacks);
    }

    public bool HasCallbacks(CallbackType callbackType)
    {
        HasCallBackCount++;
        foreach (var ser in sers)
            if (ser.ExpectedType != ForType && ((IProtoTypeSerializer)ser).HasCallbacks(callbackType))
                return true;
        return false;
    }

    public bool GetSpecificSerCached(Type actualType, out IProtoSerializer? ser)
    {
        GetSpecificSerCachedCount++;
        ser = GetSpecificSerCached(actualType);
        return ser is not null;
    }

    /// <summary>Null for a type that none of the derived types covers.</summary>
    public IProtoSerializer? GetSpecificSerCached(Type actualType) =>
        specificSerCache.TryGetValue(actualType, out var known) ? known : specificSerCache.GetOrAdd(actualType, GetSpecificSer);

    /// <inheritdoc cref="GetSpecificSerCached"/>
    public IProtoSerializer? GetSpecificSer(Type actualType)
    {
        GetSpecificSerCount++;
        foreach (var ser in sers)
            if (ser.ExpectedType != ForType && ser.ExpectedType.IsAssignableFrom(actualType))
                return ser;
        return null;
    }
}
