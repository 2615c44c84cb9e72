namespace KXFrameWork.SPojo.Demo;

public sealed class SPojoExample2(SPojoDomain? domain = null) : SaveablePojo(domain)
{
    private StringCache nameCache;

    public string? Name { get => GetEx(nameof(Name), ref nameCache, null); set => SetEx(nameof(Name), value, ref nameCache); }
}
