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
            status.CreateNewSW.Stop();
        }
    }

    public static Array Create(RunStatus status, Type elementType, int length)
    {
        if (!status.IncludeArrayCreate)
            return Array.CreateInstance(elementType, length);
        Begin(status, elementType.MakeArrayType());
        var made = Array.CreateInstance(elementType, length);
        status.CreateNewSW.Stop();
        return made;
    }

    private static void Begin(RunStatus status, Type type)
    {
        status.CountsOfThread.ActivatorCount++;
        if (status.EnableActivatorCountDict)
            status.ActivatorDict.AddOrUpdate(type, 1, static (_, count) => count + 1);
        if (status.EnableSW)
            status.CreateNewSW.Start();
    }
}
