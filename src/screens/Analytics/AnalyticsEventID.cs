namespace QinglanValley;

/// <summary>The events of <see cref="IAnalytics"/>.</summary>
public static class AnalyticsEventID
{
    public const string send_chat = nameof(send_chat);
    public const string click_mascot_girl = nameof(click_mascot_girl);
    public const string click_help = nameof(click_help);
    public const string infinite_tower_fight = nameof(infinite_tower_fight);
    public const string infinite_tower_finish = nameof(infinite_tower_finish);
    public const string dungeon_fight = nameof(dungeon_fight);
    public const string dungeon_finish = nameof(dungeon_finish);
    public const string leitai_fight = nameof(leitai_fight);
    public const string leitai_finish = nameof(leitai_finish);
    public const string on_click_button = nameof(on_click_button);
    public const string on_panel_show = nameof(on_panel_show);
    public const string rank_fight = nameof(rank_fight);
    public const string rank_finish = nameof(rank_finish);
    public const string deck_change = nameof(deck_change);
}
