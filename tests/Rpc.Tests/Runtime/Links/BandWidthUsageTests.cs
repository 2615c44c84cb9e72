/*
 * Checks that BandWidthUsage sorts traffic into whole seconds and that its RecordController hands
 * out each finished second once. Time comes from the ms field, which Record moves before it
 * reports a size, so the results don't depend on the real clock.
 */
using KXFrameWork.Net;

namespace Runtime.Tests.Links;

public class BandWidthUsageTests
{
    private long ms = 10_000;

    [Fact]
    public void Seconds_are_told_apart()
    {
        var meter = new BandWidthUsage(0, needThreadSafe: false, () => ms);
        Record(meter, 10_100, 5);
        // 10,999 still belongs to second 10, so that second holds 5 + 7 = 12 bytes.
        Record(meter, 10_999, 7);
        Record(meter, 11_000, 3);
        ms = 12_500;
        Assert.Equal((1, 3), meter.LastSecondCountSize);
        Assert.Equal(0, meter.MaxSpeed);

        // The peak of 12 bytes shows up with this record. The read at 12,500 still found 0.
        Record(meter, 13_000, 1);
        Assert.Equal(12, meter.MaxSpeed);
        ms = 14_000;
        Assert.Equal((1, 1), meter.LastSecondCountSize);
        // Second 14 was silent, so it counts as zero, while the totals keep all four records.
        ms = 15_000;
        Assert.Equal((0, 0), meter.LastSecondCountSize);
        Assert.Equal((4, 16u, 13_000), (meter.CountAll, meter.SizeAll, meter.LastTS));
    }

    [Fact]
    public void A_reader_takes_each_second_once()
    {
        var meter = new BandWidthUsage(4, needThreadSafe: true, () => ms);
        var records = new BWUsageRecord[8];
        Record(meter, 10_100, 5);
        Record(meter, 10_200, 7);
        Record(meter, 12_000, 4);
        Record(meter, 13_000, 1);

        // Seconds 10 to 12 are finished and come out, the silent 11 included. Second 13 is still
        // running.
        var count = meter.RecordController!.ReadRecord(records);
        Assert.Equal([(10, 2, 12), (11, 0, 0), (12, 1, 4)],
            records[..count].Select(one => (one.TSSeconds, one.CountAll, one.SizeAll)));
        var sum = BWUsageRecordController.GetSummary(records, count);
        // Silent seconds don't lower the averages: 16 bytes over two busy seconds is 8.
        Assert.Equal((3, 16L, 8, 12, 1, 2), (sum.CountAll, sum.SizeAll, sum.AvgSpeed, sum.MaxSpeed, sum.AvgFreq, sum.MaxFreq));
        Assert.Equal(2f / 3, sum.Percent);

        // What was read counts again, for the next second that belongs there.
        Record(meter, 14_000, 9);
        // Ends second 14, so that it can be read together with 13.
        ms = 15_000;
        count = meter.RecordController.ReadRecord(records);
        Assert.Equal([(13, 1, 1), (14, 1, 9)], records[..count].Select(one => (one.TSSeconds, one.CountAll, one.SizeAll)));
        Assert.Equal(0, meter.RecordController.ReadRecord(records));
    }

    /// <summary>
    /// Time first, then size: the size is booked under the second that ms shows at that moment.
    /// </summary>
    private void Record(BandWidthUsage meter, long at, int size)
    {
        ms = at;
        meter.LastSize = size;
    }
}
