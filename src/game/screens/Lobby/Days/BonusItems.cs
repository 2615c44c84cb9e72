namespace QinglanValley;

/// <summary>Places for rewards in a template, of which some may stay empty.</summary>
internal static class BonusItems
{
    /// <param name="bonus">One reward a line.</param>
    public static void Show(this IReadOnlyList<BonusItemUI> places, string? bonus)
    {
        var rewards = BonusHelper.ConvertToShowInfoList(bonus);
        for (var i = 0; i < places.Count; i++)
        {
            places[i].Owner.Active = i < rewards.Count;
            if (i < rewards.Count)
                places[i].BindInstance(rewards[i]);
        }
    }
}
