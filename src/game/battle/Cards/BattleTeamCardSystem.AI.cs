/*
 * Plays cards for a team without a player: at intervals it collects the score of each willing
 * card, makes a draw weighted by score, and tries to play the card it hits.
 */
namespace K7.BattleSystem;

public sealed partial class BattleTeamCardSystem
{
    private readonly List<(BattleCardInstanceBase Card, int Score, BattleCastContext Cast)> bids = [];
    private float aiThinkingTimer;

    /// <summary>Without a player, every card says how much it wants to be played, and one of them is drawn.</summary>
    private void UpdateAI(float dt)
    {
        if (!_team.IsAI || _battle.BattleTime <= BattleSettings.AIStartTime)
            return;
        if (aiThinkingTimer > 0)
        {
            aiThinkingTimer -= dt;
            return;
        }
        aiThinkingTimer = BattleSettings.AIThinkDuration;
        bids.Clear();
        var total = Ask(DartHandPile) + Ask(HandPile);
        // With scores 30 and 50 and a draw of 45, the first card is passed, 15 is left, and the
        // second is played.
        var draw = BattleTools.GetRandomInt(0, total, _battle.Random);
        foreach (var (card, score, cast) in bids)
        {
            if (score < draw)
            {
                draw -= score;
                continue;
            }
            // May do nothing, for instance when rage is short; the next try comes after the full
            // interval.
            card.TryPlay(cast);
            return;
        }
    }

    private int Ask(List<BattleCardInstanceBase> pile)
    {
        var total = 0;
        foreach (var card in pile)
        {
            if (card.AiThinking(out var cast) is not (> 0 and var score))
                continue;
            bids.Add((card, score, cast));
            total += score;
        }
        return total;
    }
}
