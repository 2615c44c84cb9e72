/*
 * Adds to a running sum: a count of 1, the text "shop" and a purchase of 3 add 1 + 4 + 3 = 8.
 */
namespace Rpc.Bench;

[KXService]
public sealed class ShopService
{
    private int sum;

    [KXSMethodLong] public int Add(int count, string shop, Purchase purchase) => sum += count + shop.Length + purchase.Count;
}
