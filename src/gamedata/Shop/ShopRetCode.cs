namespace RV58.Server.Shared;

/// <summary>How a purchase ended.</summary>
public static class ShopRetCode
{
    public const int Fail = 0;
    public const int Success = 1;
    public const int Other = 2;
    public const int OverMaxCount = 3;
    public const int NotEnoughCurrency = 4;
}
