Console.WriteLine("Borvane");
