namespace KXProtoBuf;

// A type's key is its place in the model. An object of a derived type is written and read by the root of its hierarchy.
public sealed partial class RuntimeTypeModel
{
    public override int GetKey(Type? type)
    {
        if (type is null)
            return -1;
        if (RunStatus.SmartLock)
            lock (moduleSyncObj)
                return knownKeys.TryGetValue(type, out var locked) ? locked : Resolve(type);
        return knownKeys.TryGetValue(type, out var key) ? key : Resolve(type);
    }

    public override void Serialize(int key, object value, ProtoWriter writer) => types[key].Serializer.Write(value, writer);
    public override object? Deserialize(int key, object? value, ProtoReader reader) => types[key].Serializer.Read(value, reader);

    internal void ResetKeyCache(string reason, Type baseType, Type derivedType)
    {
        knownKeys.Clear();
        if (RunStatus.TraceTypeModelCache)
            Mini.Warn("knownKeys Clears [{0}]", $"{reason}[{baseType.GetSourceName()}/{derivedType.GetSourceName()}]");
    }

    private int Resolve(Type type)
    {
        var key = -1;
        try
        {
            Change(() =>
            {
                key = FindOrAddAuto(type, demand: false, addWithContractOnly: true)?.Root.Key ?? -1;
                // Texts, numbers and the like need no preparation.
                if (allKnownKeys.Add(type) && RunStatus.WarmUpCompleted && key >= 0 && !type.IsEnum)
                    Logger.Warn("未预热 {0} @{1}", type.GetSourceName(), Name);
                knownKeys[type] = key;
            });
        }
        catch (Exception e) when (e is not NotSupportedException && !e.Message.Contains(type.ToString(), StringComparison.Ordinal))
        {
            throw new ProtoException($"{e.Message} ({type})", e);
        }
        if (RunStatus.TraceTypeModelCache)
            Mini.Success("{0,3} {1}", key, type.GetSourceName());
        return key;
    }
}
