namespace KXFrameWork.Net;

public static class MTUConsts
{
    public const int MaxUdpHeaderSize = 68;

    public static readonly int[] PossibleMtu = [576, 1232, 1410, 1460, 1472, 1492, 1500];
}
