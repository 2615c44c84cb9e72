namespace KXFrameWork.Dynamic;

/// <summary>The fast JSON serializer, for programs that bring generated resolvers.</summary>
public sealed class FastJson : AbsDynamicLinkLibrary<FastJson>
{
    public static void Link()
    {
        if (!Linked("FastJson"))
            OrderedManualBootLoader.Add(
                typeof(FastJsonBooter), 1024, nameof(FastJsonBooter), FastJsonBooter.Enable_Do, FastJsonBooter.Do);
    }
}
