namespace KXFrameWork.Dynamic;

/// <summary>Calling methods that are known only at run time.</summary>
public sealed class MLib45 : AbsDynamicLinkLibrary<MLib45>
{
    public static void Link()
    {
        if (!Linked("MLib45"))
            Solo<IObjectMethodExecutorFactory, ObjectMethodExecutorFactoryImpl>.Bind();
    }
}
