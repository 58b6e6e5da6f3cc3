#pragma once
// There are three professions, each with a man and a woman: careers 1 and 4, 2 and 5, 3 and 6. When a hero awakens, 10 is added to the
// career. The three types below keep the compiler from mixing these numbers up. CareerType::getCareer() and getCareerNoSex() convert a
// Career; BaseCareer{career} would be wrong for awakened heroes, because it leaves the 10 in.

namespace CareerType {

// What a hero is, in either form.
enum Career : int {
  careerNone = 0,
  career1 = 1,
  career2,
  career3,
  career4,
  career5,
  career6,
  career7 = 11,
  career8,
  career9,
  career10,
  career11,
  career12,
};

// The first form of a career, 1 to 6: what items, skills and rewards ask for, where 0 stands for every career.
enum BaseCareer : int {};

enum Profession : int { warrior = 1, mage, archer };

}  // namespace CareerType

using CareerType::BaseCareer, CareerType::Career;
