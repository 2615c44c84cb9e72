using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>Shows for developers what a submit sends, each record below the objects that lead to it.</summary>
internal sealed class SubmitLog(Func<IDictionary, string> data2String)
{
    private readonly HashSet<int> named = [];

    public List<string> Lines { get; } = [];

    /// <param name="family">Each object with the place of the one before it that leads there.</param>
    /// <param name="place">Of the object that the record is about.</param>
    public void Add(IReadOnlyList<(Saveable Pojo, int From)> family, int place, IDictionary record)
    {
        var path = new Stack<int>();
        for (var i = place; i >= 0; i = family[i].From)
            path.Push(i);
        var level = 0;
        foreach (var i in path)
        {
            if (named.Add(i))
                Lines.Add(new string('\t', level) + Via(family[i].From < 0 ? null : family[family[i].From].Pojo, family[i].Pojo));
            level++;
        }
        Lines.Add(new string('\t', level) + data2String(record));
    }

    private static string Via(Saveable? from, Saveable pojo)
    {
        if (from is not null)
            foreach (var (attr, value) in from.Attributes)
                if (value == pojo)
                    return $"{attr.Name} - {pojo.SaveNameG}★";
                else if (value is IList items && items.Contains(pojo))
                    return $"{attr.Name}[] - {pojo.SaveNameG}★";
        return pojo.SaveNameG + "★";
    }
}
