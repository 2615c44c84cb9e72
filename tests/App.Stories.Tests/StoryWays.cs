using System.Text.RegularExpressions;
using Engine;
using Scripts.GameMap;
using Scripts.GameMap.EventsGraph;

namespace App.Stories.Tests;

/// <summary>Finds ways through a graph, until they have led over each of its connections and to each answer.</summary>
internal sealed partial class StoryWays(K7NodeGraph graph)
{
    private readonly HashSet<(Node, string)> done = [];

    /// <summary>What no way leads to.</summary>
    public IReadOnlyList<string> Missing => [.. graph.Nodes.OfType<K7BaseNode>().Where(node => !seen.Contains(node) && node is not (K7NodeOnLoad or K7NodeOnTrigger)).SelectMany(LinesOf)];

    private readonly HashSet<Node> seen = [];

    /// <summary>One that leads to something new; null when all has been seen.</summary>
    public Way? Next()
    {
        var found = Search(graph.FindStartNode(K7NodeGraph.K7NodeStartType.OnTrigger), new Way(), 0);
        if (found is null)
            return null;
        foreach (var (node, port) in found.Steps)
        {
            done.Add((node, port));
            seen.Add(node);
        }
        return found;
    }

    private Way? Search(Node? node, Way way, int news)
    {
        if (node is null || way.Steps.Exists(step => step.Node == node))
            return news > 0 ? way : null;
        foreach (var port in Ports(node))
        {
            var next = way.With(node, port);
            if (next is not null && Search(node.FirstNodeOfPort(port), next, news + (done.Contains((node, port)) ? 0 : 1)) is { } found)
                return found;
        }
        return null;
    }

    private static IEnumerable<string> Ports(Node node) => node switch
    {
        K7NodeIf or K7NodeStoryFlag => ["yes", "no"],
        AVGBattleNode => ["win", "fail"],
        K7NodeSelectV2 ask => ask.options.Select((_, i) => $"options {i}"),
        _ => ["next"],
    };

    private static IEnumerable<string> LinesOf(Node node) => node switch
    {
        K7NodeAsideDialog aside => [aside.m_Dialog],
        qK7NodeDialogs talk => talk.m_Dialogs.Select(line => line.m_Content),
        K7NodeSelectV2 ask => [ask.content],
        _ => [],
    };

    /// <summary>One way, and what has to hold for it.</summary>
    internal sealed partial class Way
    {
        private readonly Dictionary<string, string> values = [];
        private readonly List<(string Name, string Value)> others = [];

        public List<(Node Node, string Port)> Steps { get; } = [];

        public bool Wins => Steps.Find(step => step.Node is AVGBattleNode).Port != "fail";

        public IEnumerable<string> Lines => Steps.SelectMany(step => LinesOf(step.Node));

        /// <summary>Null when that can't be, after what came before.</summary>
        public Way? With(Node node, string port)
        {
            var next = new Way();
            next.Steps.AddRange(Steps);
            next.others.AddRange(others);
            foreach (var (name, value) in values)
                next.values[name] = value;
            next.Steps.Add((node, port));
            if (node is not K7NodeIf test)
                return next;
            var wanted = Quoted().Match(test.m_Express).Groups[1].Value;
            if (port == "yes")
            {
                if (next.values.GetValueOrDefault(test.m_Field, wanted) != wanted || next.others.Contains((test.m_Field, wanted)))
                    return null;
                next.values[test.m_Field] = wanted;
            }
            else if (next.values.GetValueOrDefault(test.m_Field) == wanted)
                return null;
            else
                next.others.Add((test.m_Field, wanted));
            return next;
        }

        /// <summary>Sets the story back, or on, to where this way begins.</summary>
        public void Prepare()
        {
            foreach (var name in others.Select(other => other.Name).Except(values.Keys))
                StoryState.Set(name, others.Contains((name, "")) ? "别的" : "");
            foreach (var (name, value) in values)
                StoryState.Set(name, value);
            GameChapterConfig.Instance.ForgetFlags();
            FlagOption.RefreshCache();
            foreach (var flag in Steps.Where(step => step is { Node: K7NodeStoryFlag, Port: "yes" }).Select(step => ((K7NodeStoryFlag)step.Node).m_SingleFlag))
                new FlagOption { m_SetType = flag.m_SetType, m_Group = flag.m_Group, m_StoryFLag = flag.m_StoryFLag }.AddFlag();
        }

        /// <summary>The first where another graph asks that this one plays: that has ways of its own.</summary>
        public int AnswerTo(string question) =>
            Steps.Find(step => step.Node is K7NodeSelectV2 ask && ask.content == question).Port is { } port ? int.Parse(port["options ".Length..]) : 0;

        [GeneratedRegex("'(.*)'")]
        private static partial Regex Quoted();
    }
}
