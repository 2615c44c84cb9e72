using System.Reflection;
using System.Runtime.ExceptionServices;

namespace KXFrameWork.Common;

/// <summary>How new things of a type are made; object pools take them from here.</summary>
public static class Factory<T> where T : new()
{
    public static Func<T> I { get; set; } = New<T>.Make;
}

internal static class New<T> where T : new()
{
    /// <summary>What a constructor throws arrives as it is; <c>new T()</c> alone would wrap it.</summary>
    public static T Make()
    {
        try
        {
            return new T();
        }
        catch (TargetInvocationException e) when (e.InnerException is { } original)
        {
            ExceptionDispatchInfo.Throw(original);
            throw;
        }
    }
}
