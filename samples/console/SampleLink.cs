namespace ConsoleSample;

/// <summary>Links the libraries that the program uses, binds its own services and adds its boot steps.</summary>
public sealed class SampleLink : AbsDynamicLinkLibrary<SampleLink>
{
    public static void Link()
    {
        if (Linked("Sample"))
            return;
        KXFrameWork.Dynamic.MLib.Link();
        ContainerLink.Link();
        KXJson.Link();
        XmlLogALiLogAdapter.Link();
        Solo<IWeather, ValleyWeather>.Bind();
        OrderedManualBootLoader.Add(typeof(GuestBook), 1054, nameof(GuestBook), null, GuestBook.Do);
    }
}
