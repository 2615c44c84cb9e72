namespace GameHost.Rules;

/// <summary>Letters that come by themselves on the day on which their time has come, each once.</summary>
internal static class Letters
{
    private const int LongAway = 7;

    /// <returns>Whether there are any.</returns>
    public static bool Deliver(GameData data, Host host)
    {
        var today = data.LastRefreshDay;
        var hasCome = false;
        var since = today - (int.TryParse(data.GetKeyValues("arrived"), out var arrived) ? arrived : today);
        var away = int.TryParse(data.GetKeyValues("seen"), out var seen) ? today - seen : 0;
        data.KeyValues["seen"] = today.ToString(CultureInfo.InvariantCulture);
        foreach (var letter in host.Content.Letters)
        {
            var due = letter.when switch
            {
                "首次进谷" => true,
                "进谷满三日" => since >= 3,
                "进谷满七日" => since >= 7,
                "七日未归" => away >= LongAway,
                _ => false,
            };
            // Who comes back a second time gets another one.
            var mark = "letter_" + letter.Title + (letter.when == "七日未归" ? "_" + today : "");
            if (!due || data.HasKeyValues(mark))
                continue;
            data.KeyValues[mark] = "1";
            Send(host, data.Uid, letter.Title, letter.Content, letter.Bonus);
            hasCome = true;
        }
        return hasCome;
    }

    /// <summary>His data was damaged, and he plays on with that of an earlier day.</summary>
    /// <param name="day">"2026-03-01".</param>
    public static void TellOfCopy(Host host, int uid, string day)
    {
        if (host.Content.Letters.Find(letter => letter.when == "存档恢复") is { } letter)
            Send(host, uid, letter.Title, string.Format(CultureInfo.InvariantCulture, letter.Content, DateTime.Parse(day, CultureInfo.InvariantCulture)), letter.Bonus);
    }

    public static void Send(Host host, int uid, string title, string content, string bonus)
    {
        var letter = new Email
        {
            Id = host.Records.NextId<Email>(),
            Uid = uid,
            Title = title,
            Content = content,
            Bonus = bonus,
            ExpireAt = host.UtcNow.AddDays(KeyValuesBean.GetInt("mail_days")),
        };
        host.Records.Put(uid, letter.Id, letter);
    }
}
