namespace RV58.Roguelike;

/// <summary>A journey that goes on. Its rules are extensions of this, so that tools and tests can play journeys without a screen.</summary>
public interface IRoguelikeRun
{
    FakeRoguelikeRuntimeData Run { get; }

    /// <summary>The rounds of the journey's record, in their order.</summary>
    RoguelikeRoundInfo[] Rounds { get; }

    /// <summary>Null for the dice that all share.</summary>
    Random? Dice { get; }

    /// <summary>Chance has chosen, and the player hears whom or what.</summary>
    void Announce(string text);

    /// <summary>Something is wrong with the content.</summary>
    void Complain(string text);
}
