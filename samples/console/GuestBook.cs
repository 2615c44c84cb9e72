namespace ConsoleSample;

/// <summary>A boot step: registers the guests with the container, which can hold several of one type.</summary>
public static class GuestBook
{
    public static void Do()
    {
        Container.Register("host", _ => new Guest("青岚"), ReuseScope.Container, null);
        Container.Register("visitor", _ => new Guest("行者"), ReuseScope.Container, null);
    }
}

public sealed record Guest(string Name);
