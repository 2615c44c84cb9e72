using KXFrameWork.ConfigTable.Editor.Trans.Impl;

namespace KXFrameWork.ConfigTable.Trans;

/// <summary>
/// Translates rows. A text is known by its title: where it stands, and the digest of what it says. "Hero[1001].Skill[7]#name#…"
/// is the name of a hero's skill; once that text changes, its old translation no longer counts.
/// </summary>
public interface TextFactory
{
    /// <param name="transedTextCount">Grows with each part of a text that is translated.</param>
    /// <param name="trasTaskCount">Grows with each that isn't, because nobody has done it.</param>
    /// <param name="dumpBlocks">Gets a title and those parts.</param>
    /// <returns>False when rows of that type have no name in XML.</returns>
    bool ProcessBean(
        CTContext ctc, BaseBean bean, ResultArchive ra, ref int transedTextCount, ref int trasTaskCount, Action<string, string[]> dumpBlocks);
}
