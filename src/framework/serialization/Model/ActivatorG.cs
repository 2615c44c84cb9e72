namespace KXProtoBuf;

/// <summary>Makes what no generated code makes, and counts it.</summary>
public static class ActivatorG
{
    /// <summary>With the public constructor that takes nothing.</summary>
    public static object Create(RunStatus status, Type type) => Create(status, type, nonPublic: false);

    public static object Create(RunStatus status, Type type, bool nonPublic)
    {
        Begin(status, type);
        try
        {
            return Activator.CreateInstance(type, nonPublic)!;
        }
        finally
        {
            End(status);
        }
    }

    public static Array Create(RunStatus status, Type elementType, int length)
    {
        if (!status.IncludeArrayCreate)
            return Array.CreateInstance(elementType, length);
        Begin(status, elementType.MakeArrayType());
        var made = Array.CreateInstance(elementType, length);
        End(status);
        return made;
    }

    private static void Begin(RunStatus status, Type type)
    {
        status.ActivatorCount++;
        if (status.EnableActivatorCountDict)
            status.ActivatorDict.AddOrUpdate(type, 1, static (_, count) => count + 1);
        if (status.EnableSW)
            status.CreateNewSW.Start();
    }

    /// <summary>Threads share the watch, so nobody touches it unless somebody looks at it.</summary>
    private static void End(RunStatus status)
    {
        if (status.EnableSW)
            status.CreateNewSW.Stop();
    }
}
