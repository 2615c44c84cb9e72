/*
 * Fills one row of a match list with both names, their scores from before the match, the winner's
 * sign and a button that runs the given action.
 */
namespace QinglanValley;

/// <summary>A ranked match: who fought whom, and who won.</summary>
public sealed class RankRecordRowUI : Component
{
    public Label m_NameText = null!;
    public Label m_NameText2 = null!;
    public SceneObject m_WinAText = null!;
    public SceneObject m_WinBText = null!;
    public Button m_Play = null!;

    /// <param name="users">Players by their uids.</param>
    /// <param name="play">Shows the match again.</param>
    public void Show(Rank match, IReadOnlyDictionary<int, RankUser>? users, Action play)
    {
        m_NameText.Text = Side(match.UidA, match.PreScoreA);
        m_NameText2.Text = Side(match.UidB, match.PreScoreB);
        // Two separate tests, so neither sign shows when the winner uid belongs to neither side.
        m_WinAText.Active = match.UidA == match.WinnerUid;
        m_WinBText.Active = match.UidB == match.WinnerUid;
        // Hidden when the match has no replay path, so play runs only for matches that have one.
        m_Play.Owner.Active = !string.IsNullOrEmpty(match.BattleReplayPath);
        m_Play.Clicked = play;

        string Side(int uid, int score) => $"{NameOf(uid, users)}\n{score}分";
    }

    /// <summary>
    /// Falls back to the fixed name if the table is null or lacks the uid; a found user's null name
    /// is passed on as null.
    /// </summary>
    internal static string? NameOf(int uid, IReadOnlyDictionary<int, RankUser>? users) => users?.GetValueOrDefault(uid) is { } user ? user.Name : "陪练";
}
