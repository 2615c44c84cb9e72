namespace KXFrameWork.Common;

// For lists of methods.
public static partial class ITolvarServiceRunnerExtensions
{
    private const int CategoryWidth = 12;

    /// <summary>Null for a method that the context doesn't offer.</summary>
    public static ITolvarServiceRunner? NullIfDisbled(this ITolvarServiceRunner runner, TolvarContext oc) =>
        oc.IsDisabled(runner) ? null : runner;

    public static string DisabledOrEmpty(this ITolvarServiceRunner runner, TolvarContext oc) => oc.IsDisabled(runner) ? "× " : "";

    /// <param name="simple">Without the namespaces of types.</param>
    public static string GetMethodSigniture(this ITolvarServiceRunner runner, bool simple) =>
        simple ? runner.Method.MethodSourceNameNoNameSpace : runner.Method.MethodSourceName;

    /// <summary>With the category in a column before it.</summary>
    public static string CatSigiture(this ITolvarServiceRunner runner, bool simple)
    {
        var category = runner.Method.Category ?? "";
        return "[" + category + "]" + new string(' ', Math.Max(CategoryWidth - category.Length, 0)) + runner.GetMethodSigniture(simple);
    }
}
