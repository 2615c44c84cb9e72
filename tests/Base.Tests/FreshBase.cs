using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace Base.Tests;

/// <summary>
/// Runs a test against a copy of the libraries that nobody has touched yet: slots are empty, options unread, the host not
/// chosen. The test is a static lambda, since it runs in the copy of this assembly that belongs to it.
/// </summary>
internal sealed class FreshBase() : AssemblyLoadContext(isCollectible: true)
{
    public static void Run(Action test)
    {
        var fresh = new FreshBase();
        var copy = fresh.LoadFromAssemblyName(typeof(FreshBase).Assembly.GetName());
        var method = copy.ManifestModule.ResolveMethod(test.Method.MetadataToken)!;
        var target = method.IsStatic ? null : RuntimeHelpers.GetUninitializedObject(method.DeclaringType!);
        method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, null, null);
        fresh.Unload();
    }

    /// <summary>Everything but the test framework, whose exceptions the runner has to know.</summary>
    protected override Assembly? Load(AssemblyName name)
    {
        var file = Path.Combine(AppContext.BaseDirectory, name.Name + ".dll");
        return File.Exists(file) && !name.Name!.StartsWith("xunit", StringComparison.Ordinal) ? LoadFromAssemblyPath(file) : null;
    }
}
