namespace GameHost.Rules;

/// <summary>Days begin early in the morning, hours when they do.</summary>
internal static class Calendar
{
    /// <summary>A clock that was further ahead than this, in days, was wrong, and nobody waits until its days have come.</summary>
    private const int LongAhead = 7;

    public static int Day(DateTime now) => (int)(now.AddHours(-KeyValuesBean.GetInt("day_hour")) - DateTime.UnixEpoch).TotalDays;
    public static int Hour(DateTime now) => (int)(now - DateTime.UnixEpoch).TotalHours;

    /// <returns>Whether a day has begun.</returns>
    public static bool Refresh(GameData data, DateTime now)
    {
        var (day, hour) = (Later(data.LastRefreshDay, Day(now)), LaterHour(data.LastRefreshHour, Hour(now)));
        var (isNewDay, isNewHour) = (day > data.LastRefreshDay, hour > data.LastRefreshHour);
        if (isNewDay)
            BeginDay(data);
        if (isNewHour)
            Empty(data.HourFlags);
        (data.LastRefreshDay, data.LastRefreshHour) = (day, hour);
        return isNewDay;
    }

    /// <summary>The hour that counts: what a clock goes through again after it was set back brings nothing a second time.</summary>
    /// <param name="last">The one that counted before.</param>
    public static int LaterHour(int last, int now) => Later(last, now, LongAhead * 24);

    public static void BeginDay(GameData data)
    {
        Empty(data.DailyFlags);
        data.DailyGainMoney = data.DailyPrayCount = 0;
        var most = KeyValuesBean.GetInt("ticket_max");
        if (data.ChallengeTicket < most)
            data.Gain(Purse.ChallengeTicket, Math.Min(KeyValuesBean.GetInt("ticket_daily"), most - data.ChallengeTicket));
        data.LeitaiTicket = Math.Max(data.LeitaiTicket, KeyValuesBean.GetInt("leitai_daily"));
    }

    public static void Empty(SaveableIntDictionary flags)
    {
        foreach (var (key, _) in flags.GetItems())
            flags.Remove(key);
    }

    private static int Later(int last, int now, int longAhead = LongAhead) => last - now > longAhead ? now : Math.Max(last, now);
}
