namespace K7;

/// <summary>What a battle tells the screen about one of its parts.</summary>
public interface IBattleInfo;
