{
	"type":"LevelScriptOrdered", "order":"3", "world":"Pearl Isles", "id":"isles3", "name":"Pearl Divers", "local":"1",
	"stars":{"type":"LevelStars", "1":"150", "2":"300", "3":"450"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"extensions":{{"type":"ContentInfo", "ID":"Moves", "count":"30"}},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"7x7", "gamePlay":"LocalSwap", "physic":"Straight", "seed":"303",
				"slots":{
					"$cells":{
						"rows":{
							".^  .C^ .^  .D  .^  -   -  ",
							".   .   P   .   .   -   .xw",
							".p  .q  .r  .s  .u  -   -  ",
							"-   -   -   -   -   -   -  ",
							"-   -   .x  .x  .x  .x  .x ",
							"-   -   .   .   .   .   .  ",
							"-   -   .T  .T  .T  .T  .T "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"},
						"C":{"ID":"Charge", "chipsCharge":{{"type":"ContentInfo", "ID":"Chip"}, {"type":"ContentInfo", "ID":"Pearl"}}},
						"D":{
							"ID":"Dispenser",
							"ECGCases":{
								{"type":"ECGCase", "info":{"ID":"Chip"}, "weight":"3"},
								{"type":"ECGCase", "info":{"ID":"Pearl"}, "weight":"1"}
							}
						},
						"P":{"ID":"Pearl"},
						"x":{"ID":"TeleportExit"},
						"w":{"ID":"Teleport", "value":"6x2"},
						"p":{"ID":"Teleport", "value":"2x2"},
						"q":{"ID":"Teleport", "value":"3x2"},
						"r":{"ID":"Teleport", "value":"4x2"},
						"s":{"ID":"Teleport", "value":"5x2"},
						"u":{"ID":"Teleport", "value":"6x5"},
						"T":{"ID":"Target"}
					}
				},
				"extensions":{
					{"type":"ContentInfo", "ID":"ContentGoal", "colcount":"2", "id":"Pearl"},
					{"type":"ContentInfo", "ID":"Limiter", "id":"Pearl", "count":"2"},
					{"type":"ContentInfo", "ID":"AllFieldBoosters"}
				}
			}
		},
		{"type":"ZMatchThree.Core.LevelCompleteNode", "ID":"2", "bonus":"RocketBonus", "completeType":"0"},
		{
			"type":"Zentro.Dialogues.DialogueNode", "ID":"3",
			"instructions":{
				{"type":"Zentro.Dialogues.CharacterShowInstruction", "side":"0", "characterName":"Diver"},
				{
					"type":"Zentro.Dialogues.SayInstruction", "side":"0",
					"text":"See that pearl? Clear the gems below it, and it sinks through the whirlpools to the arrows!"
				},
				{"type":"Zentro.Dialogues.TapToContinueInstruction"}
			}
		},
		{"type":"Zentro.Dialogues.DialogueNode", "ID":"4", "instructions":{{"type":"Zentro.Dialogues.ClearInstruction"}}}
	},
	"connections":{"(0, 0)-(1, 0)", "(1, 1)-(2, 0)", "(1, 1)-(3, 0)", "(3, 1)-(4, 0)"}
}
