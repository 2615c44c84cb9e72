namespace Scripts.GameMap.EventsGraph;

/// <summary>A set of flags, and what authors can choose from in it.</summary>
public sealed class DropFlagOptions
{
    public StoryFlagSet? FlagSet;
    public List<string> Groups = [];
    public Dictionary<string, List<string>> Keys = [];
}
