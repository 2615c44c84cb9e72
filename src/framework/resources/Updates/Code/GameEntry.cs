using System.Reflection;

namespace KXFrameWork.Code;

/// <summary>Where the game's own code begins. It is built upon this library, so it is found by its name.</summary>
internal static class GameEntry
{
    private const string Class = "KXFrameWork.Code.Program", Method = "Main";

    /// <exception cref="MissingMethodException">The program has none.</exception>
    public static void Call() => Call(
        AppDomain.CurrentDomain.GetAssemblies().Select(static module => module.GetType(Class)).FirstOrDefault(static type => type is not null)
            ?? throw new MissingMethodException(Class, Method),
        Method);

    /// <inheritdoc cref="Call()"/>
    public static void Call(Type type, string method) =>
        (type.GetMethod(method, BindingFlags.Public | BindingFlags.Static, []) ?? throw new MissingMethodException(type.FullName, method))
        .Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
}
