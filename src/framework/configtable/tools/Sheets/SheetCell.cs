namespace KXFrameWork.XLS2XML;

/// <summary>A cell as it is stored. Rows and columns count from 0.</summary>
/// <param name="Text">What a text cell, or a formula that gives a text, holds; TRUE and FALSE are texts, too.</param>
/// <param name="Number">What a number, a date, or a formula that gives one holds.</param>
/// <param name="Error">Such as "#REF!": the formula failed.</param>
/// <param name="Display">What an editor shows of it; the formula, if it has one.</param>
public sealed record SheetCell(int Row, int Column, string? Text, double? Number, string? Error, string Display);
