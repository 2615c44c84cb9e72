namespace GameHost.Rules;

/// <summary>What everybody begins with.</summary>
internal static class NewPlayer
{
    public static void Fill(GameData data, int uid, string name, int gender, Grants grants, DateTime now)
    {
        (data.Uid, data.Name, data.Gender) = (uid, name, gender);
        data.Level = 1;
        data.Money = KeyValuesBean.GetInt("new_money");
        data.Gold = KeyValuesBean.GetInt("new_gold");
        grants.Give(data, KeyValuesBean.GetString("new_bonus"));
        var (heroes, skills) = (KeyValuesBean.GetList("new_heroes"), KeyValuesBean.GetList("new_skills"));
        foreach (var card in heroes.Concat(skills))
            // One of the copies is spent on unlocking in the player's eyes, so it comes on top.
            Cards.Add(data, card, KeyValuesBean.GetInt("new_copies"));
        data.SetDeckRoleCards(0, [.. heroes]);
        data.SetDeckSkillCards(0, [.. skills]);
        data.Head = KeyValuesBean.GetString("new_head");
        data.LastCalcInfiniteIdleMoneyHour = Calendar.Hour(now);
        data.KeyValues["arrived"] = Calendar.Day(now).ToString(CultureInfo.InvariantCulture);
        Calendar.Refresh(data, now);
    }
}

/// <summary>A name that others can read aloud.</summary>
internal static class PlayerName
{
    public static bool IsGood(string name) =>
        name.Length is > 0 and <= 12 && name.All(char.IsLetterOrDigit) && !RV58.SensitiveWord.Match(name);
}
