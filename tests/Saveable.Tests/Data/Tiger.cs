namespace KXFrameWork.SPojo.Tests;

public sealed class Tiger(SPojoDomain domain) : Beast(domain)
{
    public int Stripes { get => Get<int>(nameof(Stripes)); set => Save(nameof(Stripes), value); }
}
