/*
 * Holds a guest's name; GuestBook registers two, under separate keys.
 */
namespace ConsoleSample;

public sealed record Guest(string Name);
