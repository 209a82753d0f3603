Console.WriteLine("Kelmora");
