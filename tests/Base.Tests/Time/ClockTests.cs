/*
 * Checks how durations and moments are written, then the stopwatch and the clocks behind time
 * stamps. The formatting cases compare exact texts, including padding and rounding down. The clock
 * cases can't be exact and therefore accept a range wide enough for a slow machine.
 */
namespace Base.Tests.Time;

public sealed class ClockTests
{
    /// <summary>
    /// Zero gives an empty clock, and so does 0.999 seconds once its milliseconds are cut off.
    /// Below zero the short form says 0 seconds, while the clock keeps the sign and writes the
    /// hours too.
    /// </summary>
    [Theory]
    [InlineData("0:00:00", "0秒", "0秒", "", "")]
    [InlineData("0:00:00.999", "0.999秒", "0秒", "00.999", "")]
    [InlineData("0:00:05", "5.000秒", "5秒", "05.000", "05")]
    [InlineData("0:01:05.25", "01分5.250秒", "01分5秒", "01:05.250", "01:05")]
    [InlineData("2:00:00", "02小时", "02小时", "02:00:00.000", "02:00:00")]
    [InlineData("1.02:00:00", "1天02小时", "1天02小时", "1-02:00:00.000", "1-02:00:00")]
    [InlineData("-0:00:05", "0秒", "0秒", "-00:00:05.000", "-00:00:05")]
    public void Durations_are_written_short_or_as_a_clock(string span, string withMS, string without, string clockMS, string clock)
    {
        var time = TimeSpan.Parse(span);
        Assert.Equal((withMS, without), (time.FormatTimeSpanShort(), time.FormatTimeSpanShort(false)));
        Assert.Equal((clockMS, clock), (time.FormatTimeSpanFixed(true), time.FormatTimeSpanFixed(false)));
    }

    /// <summary>
    /// Shorter clocks are padded to seven characters, days are turned into hours (1 day and 1 hour
    /// become 25), and a negative span leaves seven blanks.
    /// </summary>
    [Theory]
    [InlineData("0:00:05", "      5")]
    [InlineData("0:00:35", "     35")]
    [InlineData("0:01:05", "   1:05")]
    [InlineData("0:59:59", "  59:59")]
    [InlineData("1:00:00", "1:00:00")]
    [InlineData("1.01:01:01", "25:01:01")]
    [InlineData("-2:00:00", "       ")]
    public void Durations_stand_below_each_other(string span, string clock)
    {
        Assert.Equal(clock, TimeSpan.Parse(span).FormatTimeSpanFixedLen());
    }

    [Fact]
    public void Clocks_in_Beijing_are_eight_hours_ahead()
    {
        var time = new DateTime(2024, 3, 15, 16, 30, 0, DateTimeKind.Utc);
        // 16:30 plus eight hours passes midnight, so the date moves on to the 16th.
        Assert.Equal(("2024-0316 00:30:00.000", "0316"), (time.ToBJString(), time.ToBJString("MMdd")));
        Assert.Equal("NULL", default(DateTime).ToBJString());
        // Goes by the Kind of the value, so it throws even where local time equals UTC.
        Assert.Equal("ToBJString只支持UTC", Assert.Throws<Exception>(() => time.ToLocalTime().ToBJString()).Message);
        Assert.StartsWith("1天02小时", DateTime.Now.AddHours(-26).Age());
    }

    [Fact]
    public void A_stopwatch_counts_only_while_it_runs()
    {
        var watch = new KXStopWatch();
        Assert.Equal(0, watch.ElapsedTS);
        watch.Start();
        Thread.Sleep(2);
        // Starting again while running must not restart: the sleep before it has to stay in the
        // total.
        watch.Start();
        watch.Stop();
        var total = watch.ElapsedTS;
        Thread.Sleep(2);
        watch.Stop();
        Assert.Equal(total, watch.ElapsedTS);
        Assert.True(total >= TimeSpan.TicksPerMillisecond);
        watch.Start();
        Thread.Sleep(2);
        Assert.True(watch.ElapsedTS > total);
        watch.Stop();
        watch.Reset();
        Assert.Equal(0, watch.ElapsedTS);
    }

    [Fact]
    public void Both_kinds_of_stamp_name_the_same_moment()
    {
        var (raw, ts) = (SharedG.RawTS, SharedG.TS);
        // The raw stamp is taken first, so the difference can't fall below 0 by the order of
        // reading.
        Assert.InRange((SharedG.TS2DateTime(ts) - SharedG.RawTS2DateTime(raw)).TotalMilliseconds, 0, 50);
        Assert.InRange((DateTime.UtcNow - SharedG.TS2DateTime(SharedG.TS)).TotalMilliseconds, -1000, 1000);
    }

    [Fact]
    public void A_shared_clock_counts_from_its_moment()
    {
        Assert.InRange(new ClockFromSameDTUTC(DateTime.UtcNow.AddSeconds(-10)).LClock, 10_000, 11_000);
        // A moment still to come counts from about 0 instead of giving a negative clock.
        Assert.InRange(new ClockFromSameDTUTC(DateTime.UtcNow.AddHours(1)).LClock, 0, 1_000);
    }
}
