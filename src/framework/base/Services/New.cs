using System.Reflection;
using System.Runtime.ExceptionServices;

namespace KXFrameWork.Common;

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
