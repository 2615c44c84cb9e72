using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace Formats.Tests;

/// <summary>The key that packed files have in all tests.</summary>
internal sealed class LocalKey : IHasTDESLocalKey
{
    public string Key => "青岚谷";

    [ModuleInitializer]
    internal static void Bind()
    {
        // A fresh copy has chosen nothing yet.
        if (AssemblyLoadContext.GetLoadContext(typeof(LocalKey).Assembly) == AssemblyLoadContext.Default)
            Solo<IHasTDESLocalKey>.Bind(new LocalKey());
    }
}
