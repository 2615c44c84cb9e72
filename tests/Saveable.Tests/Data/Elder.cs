namespace KXFrameWork.SPojo.Tests;

public sealed class Elder(SPojoDomain domain) : Disciple(domain)
{
    public SList<int> Arts => GetNumList<int>(nameof(Arts));
}
