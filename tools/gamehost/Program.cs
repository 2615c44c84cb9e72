// Only reports that it can't serve, and exits with 1.
Console.Error.WriteLine("The game host can't serve players yet");
return 1;
