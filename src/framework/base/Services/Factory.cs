namespace KXFrameWork.Common;

/// <summary>How new things of a type are made; object pools take them from here.</summary>
public static class Factory<T> where T : new()
{
    public static Func<T> I { get; set; } = New<T>.Make;
}
