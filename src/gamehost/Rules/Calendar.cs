namespace GameHost.Rules;

/// <summary>Days begin early in the morning, hours when they do.</summary>
internal static class Calendar
{
    public static int Day(DateTime now) => (int)(now.AddHours(-KeyValuesBean.GetInt("day_hour")) - DateTime.UnixEpoch).TotalDays;
    public static int Hour(DateTime now) => (int)(now - DateTime.UnixEpoch).TotalHours;

    public static void Refresh(GameData data, DateTime now)
    {
        var (day, hour) = (Day(now), Hour(now));
        if (day != data.LastRefreshDay)
        {
            // A clock that was set back brings no second day.
            if (day > data.LastRefreshDay)
                BeginDay(data);
            data.LastRefreshDay = day;
        }
        if (hour != data.LastRefreshHour)
        {
            if (hour > data.LastRefreshHour)
                Empty(data.HourFlags);
            data.LastRefreshHour = hour;
        }
    }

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
}
