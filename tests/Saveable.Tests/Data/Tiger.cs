namespace KXFrameWork.SPojo.Tests;

public sealed class Tiger(SPojoDomain domain) : Beast(domain)
{
    public Seal Seal { get => GetUD<Seal>(nameof(Seal)); set => SaveUD(nameof(Seal), value); }
    public int Stripes { get => Get<int>(nameof(Stripes)); set => Save(nameof(Stripes), value); }
}
