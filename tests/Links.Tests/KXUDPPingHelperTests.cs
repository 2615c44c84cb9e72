/*
 * Tests the search for the largest datagram size against a simulated network, and the file that
 * keeps its result. The callback given to KXUDPPingHelper plays both the network, by calling
 * OnPong, and the machine, by its return value.
 */
using MLib.Files;

namespace Links.Tests;

public class KXUDPPingHelperTests
{
    [Theory]
    [InlineData(1472, 2000)]
    [InlineData(1000, 2000)]
    [InlineData(508, 2000)]
    [InlineData(1400, 1400)]
    public async Task The_search_ends_at_the_largest_size_that_passes(int network, int machine)
    {
        KXUDPPingHelper probe = null!;
        var pings = 0;
        probe = new(
            "",
            size =>
            {
                // 508 is never asked for: it is the result when no larger size passes, as in the
                // row with network 508.
                Assert.InRange(size, 509, 1472);
                // Each fifth gets lost.
                if (size <= network && ++pings % 5 != 4)
                    Assert.True(probe.OnPong(size));
                // False means that the machine itself refuses the size, as for 1401 in the last
                // row.
                return size <= machine;
            },
            TimeSpan.FromMilliseconds(5));
        // A pong nobody asked for must be turned down.
        Assert.False(probe.OnPong(9000));
        var found = new TaskCompletionSource<int>();
        probe.Completed += found.SetResult;
        probe.DoWork();
        Assert.Equal(network, await found.Task.WaitAsync(TimeSpan.FromSeconds(20)));
    }

    [Theory]
    [InlineData("1400", 1400)]
    [InlineData("", 508)]
    [InlineData("large", 508)]
    [InlineData(null, 508)]
    public void The_size_found_last_is_kept_in_a_file(string? written, int expected)
    {
        var file = PlatformAware.InTemp("KXUDPPingHelperConfig.LastMTU.txt").CreateDirForFile();
        // A leftover file would spoil the row with null, which needs none.
        File.Delete(file);
        KXUDPPingHelperSetup.IceBind();
        try
        {
            if (written == "1400")
                KXUDPPingHelperConfig.SaveLastMTU!(1400);
            else if (written is not null)
                File.WriteAllText(file, written);
            Assert.Equal(expected, KXUDPPingHelperConfig.LoadLastMTU!(508));
        }
        finally
        {
            (KXUDPPingHelperConfig.LoadLastMTU, KXUDPPingHelperConfig.SaveLastMTU) = (null, null);
            File.Delete(file);
        }
    }
}
